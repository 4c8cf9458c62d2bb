import { clear, createStore, type UseStore } from 'idb-keyval'
import { withTimeLimit } from '../timing/timeLimit.ts'
import { STORED_DATABASES, type StoredDatabase, type StoredFor } from './stored.ts'

const ANSWER_LIMIT_MS = 2000

const opened = new Map<StoredDatabase, UseStore>()

export function openDatabase(name: StoredDatabase): UseStore {
  const database = opened.get(name) ?? createStore(name, STORED_DATABASES[name].store)
  opened.set(name, database)
  return database
}

/**
 * Runs `work` on a database. Returns undefined when the database does not answer or the browser refuses access, as some
 * browsers do in private mode.
 */
export async function askDatabase<Result>(
  name: StoredDatabase,
  work: (store: UseStore) => Promise<Result>,
): Promise<Result | undefined> {
  try {
    return await withTimeLimit(work(openDatabase(name)), ANSWER_LIMIT_MS)
  } catch {
    return undefined
  }
}

/** Empties all databases of the given owner. One that cannot be opened is skipped, because it holds no data. */
export async function emptyDatabasesOf(owner: StoredFor) {
  const names = Object.keys(STORED_DATABASES) as StoredDatabase[]
  await Promise.allSettled(
    names.filter((name) => STORED_DATABASES[name].for === owner).map(async (name) => clear(openDatabase(name))),
  )
}
