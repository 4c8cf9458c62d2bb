import { useEffect } from 'react'

/** Calls the handler on each of the named window events. Its identity should stay the same between renders. */
export function useWindowEvents(names: readonly string[], handler: (event: Event) => void) {
  const joined = names.join(' ')
  useEffect(() => {
    const events = joined.split(' ')
    for (const name of events) window.addEventListener(name, handler)
    return () => {
      for (const name of events) window.removeEventListener(name, handler)
    }
  }, [joined, handler])
}
