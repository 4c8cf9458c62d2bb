import { useCallback, useSyncExternalStore } from 'react'

/** Follows a media query. Where style sheets can do it, leave it to them. */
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

/** Narrower than 640 px: the kit's one idea of a phone. */
export const usePhone = () => useMediaQuery('(width < 640px)')
