import { useSyncExternalStore } from 'react'
import { readText, writeText } from './storage.ts'
import type { StoredKey } from './stored.ts'

export interface ClientDataStoreOptions<Value> {
  /** Asked again on every access, so that a store can follow the current tenant. */
  storageKey: StoredKey | (() => StoredKey)
  /** Window event after every write, for code that does not subscribe. */
  eventName?: string
  /** The value while nothing usable is stored. */
  seed: () => Value
  parse?: (text: string) => unknown
  serialize?: (value: Value) => string
  /** Checks and completes what was stored, the seed and every new value. */
  normalize?: (value: unknown) => Value
  /** Window events after which the value has to be read again. */
  externalEvents?: readonly string[]
  /** A value for which the device has no room lives as long as the page, or until another tab writes. */
  keepsUnsaved?: boolean
}

export type ClientDataStore<Value> = ReturnType<typeof createClientDataStore<Value>>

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
    // The same text gives the same object, unreadable text too: screens compare by identity.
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
      // What no text can hold lives until another tab writes.
    }
    if (eventName) globalThis.dispatchEvent?.(new Event(eventName))
    notify()
    return value
  }

  function notify() {
    for (const listener of listeners) listener()
  }

  function readAgain({ type }: Event) {
    // A change of the stored text is noticed anyway. Every other write of another tab must not draw the screens anew.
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
