import { useMediaQuery } from '../kit/useMediaQuery.ts'

/** Modules slide only on touch screens without the sidebar, where the row of modules is on screen. */
export function useModuleSwipeEnabled() {
  return useMediaQuery('(max-width: 1023.98px) and (pointer: coarse)')
}
