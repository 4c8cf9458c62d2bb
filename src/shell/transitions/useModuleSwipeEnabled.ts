import { useMediaQuery } from '../kit/useMediaQuery.ts'

/** Modules slide only where a finger moves them and the row is on screen: below the width of the sidebar. */
export function useModuleSwipeEnabled() {
  return useMediaQuery('(max-width: 1023.98px) and (pointer: coarse)')
}
