import { clear, get, type UseStore, update } from 'idb-keyval'
import type { ApiClient } from '../api/client.ts'
import { isUnanswered } from '../api/error.ts'
import { signedInUserId } from '../auth/session.ts'
import { askDatabase } from '../databases.ts'
import { isDeviceOnline } from '../online.ts'
import { namesSecret } from '../secretWords.ts'
import { ownedBy } from './items.ts'
import { readQueue } from './storedQueue.ts'
import { subscribeOfflineSync } from './syncStatus.ts'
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

interface KeptAnswers {
  reader: string
  kept: [question: string, last: LastAnswer][]
}

const askKept = <Result>(work: (store: UseStore) => Promise<Result>) => askDatabase('tavrin-admin-last-answers', work)
const KEPT = 'answers'

/** The device has the newest of them. */
let isKept = true
/** The reading of what earlier pages have kept. */
let earlierAnswers: Promise<void> | undefined

/**
 * A page that starts without network cannot ask for the records that the waiting changes belong to. So it gets the
 * answers of the pages before: of this tab, of others, of an app that a phone has closed.
 */
function keepForNextPage() {
  if (isKept || reader === null || reader !== signedInUserId() || !mayBeNeeded()) return
  isKept = true
  const own = { reader, kept: [...answers].filter(([question]) => mayBeKept(question)) }
  const withOthers = (before?: KeptAnswers): KeptAnswers => {
    const others = before?.reader === own.reader ? before.kept.filter(([question]) => !answers.has(question)) : []
    return { ...own, kept: [...others, ...own.kept].slice(-KEPT_ANSWERS) }
  }
  void askKept((store) => update(KEPT, withOthers, store))
}
subscribeOfflineSync(keepForNextPage)
// The last that a page hears before it is left, or dropped by a phone.
globalThis.document?.addEventListener('visibilitychange', () => {
  if (mayBeNeeded()) keepForNextPage()
  else void askKept(clear)
})

const mayBeNeeded = () => !isDeviceOnline() || hasNewsOffline()
const mayBeKept = (question: string) => !namesSecret(question) && !question.includes('/photos')

async function addEarlierAnswers() {
  const before = await askKept((store) => get<KeptAnswers>(KEPT, store))
  if (before?.reader !== reader) return
  for (const [question, last] of before.kept) if (!answers.has(question)) answers.set(question, last)
}

function startReading(userId: string | null) {
  reader = userId
  answers.clear()
  earlierAnswers = undefined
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
      isKept = false
      if (answers.size > KEPT_ANSWERS) answers.delete([...answers.keys()][0] ?? '')
      return shown
    } catch (error) {
      // Most screens join several answers: those without news are needed as well.
      if (!isUnanswered(error) || options.signal?.aborted || !hasNewsOffline()) throw error
      earlierAnswers ??= addEarlierAnswers()
      await earlierAnswers
      const last = answers.get(question)
      if (!last) throw error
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
