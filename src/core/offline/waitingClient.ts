import type { ApiClient } from '../api/client.ts'
import { isUnanswered } from '../api/error.ts'
import { signedInUserId } from '../auth/session.ts'
import { isDeviceOnline } from '../online.ts'
import { namesSecret } from '../secretWords.ts'
import { readRecord, removeKey, writeJson } from '../storage.ts'
import { ownedBy } from './items.ts'
import { readQueue } from './storedQueue.ts'
import { withWaitingChanges } from './waitingReads.ts'

const KEPT_ANSWERS = 50

/**
 * What the service has last said to this page, by question, and whether the page has been shown something else since: a
 * change that was discarded must leave the screen as well.
 */
const answers = new Map<string, LastAnswer>()
let reader: string | null = null

interface LastAnswer {
  answer: unknown
  isChanged: boolean
}

const ANSWERS_KEY = 'tavrin.admin.last-answers.v1'

/** Reloaded without network, the page cannot ask again for the records that the waiting changes belong to. */
function keepForReload() {
  if (reader === null) return
  removeKey(ANSWERS_KEY, 'session')
  const isOfUse = !isDeviceOnline() || hasNewsOffline()
  if (document.visibilityState !== 'hidden' || reader !== signedInUserId() || !isOfUse) return
  const kept = [...answers].filter(([question]) => !namesSecret(question))
  writeJson(ANSWERS_KEY, { reader, kept }, 'session')
}
// The last that a page hears before it is reloaded, or dropped by a phone.
globalThis.document?.addEventListener('visibilitychange', keepForReload)

function startReading(userId: string | null) {
  reader = userId
  answers.clear()
  const before = readRecord(ANSWERS_KEY, 'session')
  if (before.reader !== userId || !Array.isArray(before.kept)) return
  for (const [question, last] of before.kept as [string, LastAnswer][]) answers.set(question, last)
}

const waitingItems = () => readQueue().filter(ownedBy('admin', signedInUserId()))

/**
 * Lets reads answer with what waits to be sent, so that nobody sees the old value again after "Saved offline". Without
 * network, the last answer that this page has got, also before a reload, stands in for the record.
 */
export function showWaitingChanges(client: ApiClient): ApiClient {
  async function read<Result>(path: string, options: Parameters<ApiClient['request']>[1] = {}): Promise<Result> {
    const question = `${path} ${options.envelope ? 'with cursor' : ''}`
    const show = (answer: unknown, wasChanged = false) => {
      const shown = withWaitingChanges(path, answer, waitingItems())
      answers.delete(question)
      answers.set(question, { answer, isChanged: wasChanged || shown !== answer })
      return shown as Result
    }

    if (reader !== signedInUserId()) startReading(signedInUserId())
    try {
      const shown = show(await client.request(path, options))
      if (answers.size > KEPT_ANSWERS) answers.delete([...answers.keys()][0] ?? '')
      return shown
    } catch (error) {
      const last = answers.get(question)
      // Most screens join several answers: those without news are needed as well.
      if (!last || !isUnanswered(error) || options.signal?.aborted || !hasNewsOffline()) throw error
      return show(last.answer, last.isChanged)
    }
  }

  return {
    ...client,
    request: (path, options = {}) =>
      (options.method ?? (options.body === undefined ? 'GET' : 'POST')) === 'GET'
        ? read(path, options)
        : client.request(path, options),
    get: (path, options) => read(path, { ...options, method: 'GET' }),
  }
}

/** Whether reads have something new to tell even without network. */
export const hasNewsOffline = () =>
  waitingItems().length > 0 || [...answers.values()].some(({ isChanged }) => isChanged)
