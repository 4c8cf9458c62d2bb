import { clear, createStore, type UseStore } from 'idb-keyval'
import { STORED_DATABASES, type StoredDatabase, type StoredFor } from './stored.ts'

const opened = new Map<StoredDatabase, UseStore>()

export function openDatabase(name: StoredDatabase): UseStore {
  const database = opened.get(name) ?? createStore(name, STORED_DATABASES[name].store)
  opened.set(name, database)
  return database
}

/** A database that cannot be opened holds nothing either. */
export async function emptyDatabasesOf(owner: StoredFor) {
  const names = Object.keys(STORED_DATABASES) as StoredDatabase[]
  await Promise.allSettled(
    names.filter((name) => STORED_DATABASES[name].for === owner).map(async (name) => clear(openDatabase(name))),
  )
}
