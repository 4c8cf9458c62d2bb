import type { StoredKey } from './stored.ts'

type StorageArea = 'local' | 'session'

// Browsers in private mode may throw on any access to storage. Node has no storage.
function open(area: StorageArea): Storage | undefined {
  return area === 'local' ? globalThis.localStorage : globalThis.sessionStorage
}

export function readText(key: StoredKey, area: StorageArea = 'local'): string | null {
  try {
    return open(area)?.getItem(key) ?? null
  } catch {
    return null
  }
}

/** Returns whether the text was saved: storage may be full or blocked. */
export function writeText(key: StoredKey, text: string, area: StorageArea = 'local'): boolean {
  try {
    const storage = open(area)
    storage?.setItem(key, text)
    return storage !== undefined
  } catch {
    return false
  }
}

export function removeKey(key: StoredKey, area: StorageArea = 'local'): void {
  try {
    open(area)?.removeItem(key)
  } catch {
    // Storage is blocked, so there is nothing to remove.
  }
}

export function storedKeys(area: StorageArea = 'local'): string[] {
  try {
    return Object.keys(open(area) ?? {})
  } catch {
    return []
  }
}

/** The stored value; null when there is none or it is not valid JSON. The caller has to check its type. */
export function readJson(key: StoredKey): unknown {
  const text = readText(key)
  if (text === null) return null
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/** The stored object, or an empty one. The caller has to check its fields. */
export function readRecord(key: StoredKey): Record<string, unknown> {
  const stored = readJson(key)
  return typeof stored === 'object' && stored !== null ? { ...stored } : {}
}

export function writeJson(key: StoredKey, value: unknown): boolean {
  return writeText(key, JSON.stringify(value))
}
