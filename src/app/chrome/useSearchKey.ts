import { useWindowEvents } from '../../shell/useWindowEvents.ts'

/** Ctrl+K or Cmd+K opens and closes the search. */
export function useSearchKey(toggleSearch: () => void) {
  useWindowEvents(['keydown'], (event) => {
    if (!(event instanceof KeyboardEvent) || !(event.ctrlKey || event.metaKey)) return
    if (event.key.toLowerCase() !== 'k') return
    event.preventDefault()
    toggleSearch()
  })
}
