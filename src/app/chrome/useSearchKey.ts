import { useWindowEvents } from '../../shell/useWindowEvents.ts'

/** Ctrl or Cmd with K opens the search from everywhere, and closes it again. */
export function useSearchKey(toggleSearch: () => void) {
  useWindowEvents(['keydown'], (event) => {
    if (!(event instanceof KeyboardEvent) || !(event.ctrlKey || event.metaKey)) return
    if (event.key.toLowerCase() !== 'k') return
    event.preventDefault()
    toggleSearch()
  })
}
