import type { PersistedClient, Persister } from '@tanstack/react-query-persist-client'
import { delMany, entries, keys, set } from 'idb-keyval'
import { openDatabase } from '../storage/databases.ts'
import { withTimeLimit } from '../timing/timeLimit.ts'

type SavedQuery = PersistedClient['clientState']['queries'][number]
type SavedHead = Omit<PersistedClient, 'clientState'>

const RESTORE_LIMIT_MS = 4000

interface SavedQueriesOptions {
  /** Called before each write, which is skipped when this returns false. */
  isOpen: () => boolean
  /** Older results are removed. Otherwise every search ever made would stay. */
  maxAge: number
}

const savedQueries = () => openDatabase('tavrin-admin')

/**
 * Saves a query cache on the device, with one record per result: saving the whole cache after every change would block
 * the page.
 */
export function createSavedQueries(name: string, { isOpen, maxAge }: SavedQueriesOptions): Persister {
  const savedAt = new Map<string, number>()
  const recordKey = (hash: string) => `${name}/${hash}`
  // Starts reading while the first page renders.
  let firstRead: ReturnType<typeof readAll> | null = readAll()

  async function save({ clientState, ...head }: PersistedClient) {
    if (!isOpen()) return
    const gone = new Set(savedAt.keys())
    const changed = clientState.queries.filter(({ queryHash, state }) => {
      gone.delete(queryHash)
      return savedAt.get(queryHash) !== state.dataUpdatedAt
    })
    for (const hash of gone) savedAt.delete(hash)
    for (const { queryHash, state } of changed) savedAt.set(queryHash, state.dataUpdatedAt)
    await Promise.allSettled([
      write(name, head),
      ...changed.map((query) => write(recordKey(query.queryHash), query)),
      delMany([...gone].map(recordKey), savedQueries()),
    ])
  }

  return {
    persistClient: save,
    async restoreClient() {
      const saved = firstRead ?? readAll()
      firstRead = null
      const records = new Map(await saved)
      const head = records.get(name) as SavedHead | undefined
      if (!head) return undefined
      const queries = [...records].filter(([key]) => key.startsWith(`${name}/`)).map(([, query]) => query as SavedQuery)
      for (const { queryHash, state } of queries) savedAt.set(queryHash, state.dataUpdatedAt)
      const young = queries.filter(({ state }) => Date.now() - state.dataUpdatedAt < maxAge)
      return { ...head, clientState: { mutations: [], queries: young.map(toStale) } }
    },
    async removeClient() {
      const saved = await keys<string>(savedQueries()).catch(() => [])
      const own = saved.filter((key) => key === name || key.startsWith(`${name}/`))
      await delMany(own, savedQueries()).catch(() => undefined)
    },
  }
}

type SavedRecord = [key: string, value: SavedHead | SavedQuery]

declare global {
  /** The saved records. `first-script.js` starts reading them before any other code has loaded. */
  var savedRecords: Promise<SavedRecord[]> | undefined
}

/**
 * Reads all saved records. Limited in time, because screens load nothing before this ends and some browsers never
 * answer when a database is opened.
 */
function readAll(): Promise<SavedRecord[]> {
  const read = () => entries<string, SavedHead | SavedQuery>(savedQueries())
  const reading = globalThis.savedRecords?.catch(read) ?? read()
  // Use `savedRecords` only once, because the records would be out of date later.
  globalThis.savedRecords = undefined
  return withTimeLimit(reading, RESTORE_LIMIT_MS).catch(() => [])
}

async function write(key: string, value: unknown) {
  await set(key, value, savedQueries())
}

/** Marks a restored result as stale: it is shown at once, and loads again when a screen uses it. */
function toStale(query: SavedQuery): SavedQuery {
  return { ...query, state: { ...query.state, status: 'success', error: null, isInvalidated: true } }
}
