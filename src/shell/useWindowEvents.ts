import { useEffect, useEffectEvent } from 'react'

/** Calls the handler on each of the named window events. */
export function useWindowEvents(names: readonly string[], handler: (event: Event) => void) {
  const onEvent = useEffectEvent(handler)
  const joined = names.join(' ')
  useEffect(() => {
    const events = joined.split(' ')
    const listener = (event: Event) => onEvent(event)
    for (const name of events) window.addEventListener(name, listener)
    return () => {
      for (const name of events) window.removeEventListener(name, listener)
    }
  }, [joined])
}
