import { removeKey, storedKeys } from './storage.ts'
import { STORED_KEYS, type StoredFor, type StoredKey } from './stored.ts'

/** Removes all stored keys of the given owner, such as the user or the institute. */
export function removeKeysOf(owner: StoredFor): void {
  for (const area of ['local', 'session'] as const) {
    for (const key of storedKeys(area)) if (isKeptFor(owner, key)) removeKey(key, area)
  }
}

const isKeptFor = (owner: StoredFor, key: string): key is StoredKey =>
  Object.entries(STORED_KEYS).some(
    ([pattern, keptFor]) =>
      keptFor === owner && (pattern.endsWith('*') ? key.startsWith(pattern.slice(0, -1)) : key === pattern),
  )
