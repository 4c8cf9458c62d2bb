import { clear, get, type UseStore, update } from 'idb-keyval'
import type { ApiClient } from '../api/client.ts'
import { hasNoResponse } from '../api/error.ts'
import { signedInUserId } from '../auth/session.ts'
import { isDeviceOnline } from '../online.ts'
import { namesSecret } from '../secretWords.ts'
import { askDatabase } from '../storage/databases.ts'
import { ownedBy } from './items.ts'
import { readQueue } from './storedQueue.ts'
import { subscribeOfflineSync } from './syncStatus.ts'
import { withWaitingChanges } from './waitingReads.ts'

const KEPT_ANSWERS = 50

/**
 * The service's last answer to each read. `isChanged` means that the page has shown it with a waiting change: if that
 * change is discarded offline, the page shows this answer again.
 */
const answers = new Map<string, LastAnswer>()
/** The id of the user to whom the answers belong. */
let reader: string | null = null

interface LastAnswer {
  answer: unknown
  isChanged: boolean
}

interface KeptAnswers {
  reader: string
  kept: [readKey: string, last: LastAnswer][]
}

const askKept = <Result>(work: (store: UseStore) => Promise<Result>) => askDatabase('tavrin-admin-last-answers', work)
const KEPT = 'answers'

/** Whether the latest answers are saved on this device. */
let isKept = true
/** Resolves once the answers saved by earlier pages are loaded. */
let earlierAnswers: Promise<void> | undefined

/**
 * Saves the answers on this device. A page that starts offline cannot load the records that waiting changes belong to,
 * so it uses the answers of an earlier page, of another tab, or of an app that the phone has closed.
 */
function keepForNextPage() {
  if (isKept || reader === null || reader !== signedInUserId() || !mayBeNeeded()) return
  isKept = true
  const own = { reader, kept: [...answers].filter(([readKey]) => mayBeKept(readKey)) }
  const withOthers = (before?: KeptAnswers): KeptAnswers => {
    const others = before?.reader === own.reader ? before.kept.filter(([readKey]) => !answers.has(readKey)) : []
    return { ...own, kept: [...others, ...own.kept].slice(-KEPT_ANSWERS) }
  }
  void askKept((store) => update(KEPT, withOthers, store))
}
subscribeOfflineSync(keepForNextPage)
// The last event that reliably fires before a page is closed or discarded by a phone.
globalThis.document?.addEventListener('visibilitychange', () => {
  if (mayBeNeeded()) keepForNextPage()
  else void askKept(clear)
})

const mayBeNeeded = () => !isDeviceOnline() || hasOfflineChanges()
const mayBeKept = (readKey: string) => !namesSecret(readKey) && !readKey.includes('/photos')

async function addEarlierAnswers() {
  const before = await askKept((store) => get<KeptAnswers>(KEPT, store))
  if (before?.reader !== reader) return
  for (const [readKey, last] of before.kept) if (!answers.has(readKey)) answers.set(readKey, last)
}

function startReading(userId: string | null) {
  reader = userId
  answers.clear()
  earlierAnswers = undefined
}

const waitingItems = () => readQueue().filter(ownedBy('admin', signedInUserId()))

/**
 * Returns a client whose reads include the waiting changes, so that the old value does not reappear after "Saved
 * offline". If `hasOfflineChanges`, a read without an answer returns the last known one, even from before a reload.
 */
export function showWaitingChanges(client: ApiClient): ApiClient {
  async function read<Result>(path: string, options: Parameters<ApiClient['request']>[1] = {}): Promise<Result> {
    const readKey = `${path} ${options.envelope ? 'with cursor' : ''}`
    const show = (answer: unknown, wasChanged = false) => {
      const shown = withWaitingChanges(path, answer, waitingItems())
      answers.delete(readKey)
      answers.set(readKey, { answer, isChanged: wasChanged || shown !== answer })
      return shown as Result
    }

    if (reader !== signedInUserId()) startReading(signedInUserId())
    try {
      const shown = show(await client.request(path, options))
      isKept = false
      if (answers.size > KEPT_ANSWERS) answers.delete([...answers.keys()][0] ?? '')
      return shown
    } catch (error) {
      // Answer from the cache while any change waits, even one of another record: most screens need several answers to
      // render.
      if (!hasNoResponse(error) || options.signal?.aborted || !hasOfflineChanges()) throw error
      earlierAnswers ??= addEarlierAnswers()
      await earlierAnswers
      const last = answers.get(readKey)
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

/**
 * True while changes wait, and after one was discarded until the service answers again. Screens then differ from the
 * service's answers, so reads without an answer return the last one, with the changes that still wait.
 */
export const hasOfflineChanges = () =>
  waitingItems().length > 0 || [...answers.values()].some(({ isChanged }) => isChanged)
