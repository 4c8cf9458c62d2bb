import type { PersistedClient, Persister } from '@tanstack/react-query-persist-client'
import { delMany, entries, keys, set } from 'idb-keyval'
import { openDatabase } from '../databases.ts'
import { withTimeLimit } from '../timeLimit.ts'

type SavedQuery = PersistedClient['clientState']['queries'][number]
type SavedHead = Omit<PersistedClient, 'clientState'>

const RESTORE_LIMIT_MS = 4000

interface SavedQueriesOptions {
  /** Asked before each write. */
  isOpen: () => boolean
  /** Older results are forgotten, else every search that was ever made would stay. */
  maxAge: number
}

const savedQueries = () => openDatabase('tavrin-admin')

/**
 * Keeps a query cache on the device, each result in a record of its own: saving all of it anew after every change would
 * hold up the page.
 */
export function createSavedQueries(name: string, { isOpen, maxAge }: SavedQueriesOptions): Persister {
  const savedAt = new Map<string, number>()
  const recordKey = (hash: string) => `${name}/${hash}`
  // On its way while the first page is drawn.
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
  /** Read by `first-script.js`, before any other code had arrived. */
  var savedRecords: Promise<SavedRecord[]> | undefined
}

/** No screen loads anything before this is done, and some browsers open a database and never answer. */
function readAll(): Promise<SavedRecord[]> {
  const read = () => entries<string, SavedHead | SavedQuery>(savedQueries())
  const reading = globalThis.savedRecords?.catch(read) ?? read()
  // Later it would be old.
  globalThis.savedRecords = undefined
  return withTimeLimit(reading, RESTORE_LIMIT_MS).catch(() => [])
}

async function write(key: string, value: unknown) {
  await set(key, value, savedQueries())
}

/** Restored results show at once and are loaded anew as soon as a screen uses them. */
function toStale(query: SavedQuery): SavedQuery {
  return { ...query, state: { ...query.state, status: 'success', error: null, isInvalidated: true } }
}
