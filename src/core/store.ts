/** A value outside React. Components read it with `useSyncExternalStore`. */
export function createStore<Value>(initial: Value) {
  const listeners = new Set<(value: Value) => void>()
  let value = initial
  return {
    get: () => value,
    set: (next: Value) => {
      if (Object.is(next, value)) return
      value = next
      for (const listener of listeners) listener(next)
    },
    subscribe: (listener: (value: Value) => void) => {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
  }
}
