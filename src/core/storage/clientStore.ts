import { useSyncExternalStore } from 'react'
import { readText, writeText } from './storage.ts'
import type { StoredKey } from './stored.ts'

export interface ClientDataStoreOptions<Value> {
  /**
   * The key in local storage. If this is a function, it is called on every access, so that a store can follow the
   * current tenant.
   */
  storageKey: StoredKey | (() => StoredKey)
  /** Window event that is fired after every write, for code that does not subscribe. */
  eventName?: string
  /** The value when nothing valid is stored. */
  seed: () => Value
  parse?: (text: string) => unknown
  serialize?: (value: Value) => string
  /** Checks and completes the stored value, the seed and every new value. */
  normalize?: (value: unknown) => Value
  /** Window events after which the value has to be read again. */
  externalEvents?: readonly string[]
  /** If storage is full, keep a new value in memory until the page closes or another tab writes. */
  keepsUnsaved?: boolean
}

/** One JSON value in local storage, shared between the tabs. */
export function createClientDataStore<Value>({
  storageKey,
  eventName,
  seed,
  parse = JSON.parse,
  serialize = JSON.stringify,
  normalize = (value) => value as Value,
  externalEvents = [],
  keepsUnsaved = false,
}: ClientDataStoreOptions<Value>) {
  const changeEvents = ['storage', 'focus', ...externalEvents]
  const listeners = new Set<() => void>()
  let memory: { key: string; text: string | null; value: Value } | null = null

  const currentKey = () => (typeof storageKey === 'string' ? storageKey : storageKey())

  function read(text: string | null): Value {
    if (text === null) return normalize(seed())
    try {
      return normalize(parse(text))
    } catch {
      return normalize(seed())
    }
  }

  function load(): Value {
    const key = currentKey()
    const text = readText(key)
    // Return the same object for the same text, even an invalid one, to avoid a re-render.
    if (memory?.key !== key || memory.text !== text) memory = { key, text, value: read(text) }
    return memory.value
  }

  function set(next: Value): Value {
    const key = currentKey()
    const value = normalize(next)
    memory = { key, text: readText(key), value }
    try {
      const text = serialize(value)
      const isSaved = writeText(key, text)
      if (isSaved || !keepsUnsaved) memory = { key, text, value }
    } catch {
      // A value that cannot be serialized is kept in memory until another tab writes.
    }
    if (eventName) globalThis.dispatchEvent?.(new Event(eventName))
    notify()
    return value
  }

  function notify() {
    for (const listener of listeners) listener()
  }

  function readAgain({ type }: Event) {
    // `load` notices a changed text by itself. Clearing the cache on every storage event would re-render the screens
    // for unrelated writes of other tabs.
    if (externalEvents.includes(type)) memory = null
    notify()
  }

  function subscribe(listener: () => void) {
    if (listeners.size === 0) for (const name of changeEvents) globalThis.addEventListener?.(name, readAgain)
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
      if (listeners.size === 0) for (const name of changeEvents) globalThis.removeEventListener?.(name, readAgain)
    }
  }

  return {
    load,
    set,
    subscribe,
    query: <Result>(select: (value: Value) => Result): Result => select(load()),
    mutate: (change: (value: Value) => Value): Value => set(change(load())),
    useSnapshot: (): Value => useSyncExternalStore(subscribe, load, load),
  }
}
