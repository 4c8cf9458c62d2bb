import { useCallback, useSyncExternalStore } from 'react'

/** Whether a media query matches. Use CSS instead where it is enough. */
export function useMediaQuery(query: string): boolean {
  const subscribe = useCallback(
    (onChange: () => void) => {
      const list = window.matchMedia(query)
      list.addEventListener('change', onChange)
      return () => list.removeEventListener('change', onChange)
    },
    [query],
  )
  return useSyncExternalStore(subscribe, () => window.matchMedia(query).matches)
}

/** The kit's only definition of a phone: narrower than 640 px. */
export const usePhone = () => useMediaQuery('(width < 640px)')
