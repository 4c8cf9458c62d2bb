import type { StoredKey } from './stored.ts'

type StorageArea = 'local' | 'session'

// Browsers in private mode throw on the mere mention of the storage; Node has none.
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

/** Answers whether the text was saved: the storage may be full, or closed to us. */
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
    // Nothing to remove where nothing can be read.
  }
}

export function storedKeys(area: StorageArea = 'local'): string[] {
  try {
    return Object.keys(open(area) ?? {})
  } catch {
    return []
  }
}

/** The stored value, or null when there is none or it is no JSON. Its shape is for the caller to check. */
export function readJson(key: StoredKey): unknown {
  const text = readText(key)
  if (text === null) return null
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/** The stored object, or an empty one. Its members are for the caller to check. */
export function readRecord(key: StoredKey): Record<string, unknown> {
  const stored = readJson(key)
  return typeof stored === 'object' && stored !== null ? { ...stored } : {}
}

export function writeJson(key: StoredKey, value: unknown): boolean {
  return writeText(key, JSON.stringify(value))
}
