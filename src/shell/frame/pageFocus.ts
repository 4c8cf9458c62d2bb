import type { AnyRouter } from '@tanstack/react-router'

const CONTROL = 'a, [tabindex="0"]'

/**
 * Keeps the place of the keyboard when the page changes: a new page begins at its heading, and the way back leads to
 * the row or link through which one left. A form that takes the focus itself keeps it.
 */
export function followPageFocus(router: AnyRouter) {
  /** By the entry in the history: where the focus was when its page was left. */
  const left = new Map<string | undefined, string | null>()
  let arrived = new AbortController()

  router.subscribe('onBeforeNavigate', ({ fromLocation, pathChanged }) => {
    if (fromLocation && pathChanged) left.set(fromLocation.state.__TSR_key, selectorOf(document.activeElement))
  })

  router.subscribe('onRendered', ({ fromLocation, toLocation, pathChanged }) => {
    if (!fromLocation || !pathChanged) return
    arrived.abort()
    arrived = new AbortController()
    const main = document.querySelector('main')
    if (!main || isTaken(main)) return
    enter(main.querySelector('h1') ?? main)
    const selector = left.get(toLocation.state.__TSR_key)
    if (selector) enterOnceThere(main, selector, arrived)
  })
}

function selectorOf(element: Element | null) {
  const row = element?.closest<HTMLElement>('[data-row]')
  if (row) return `[data-row="${CSS.escape(row.dataset.row!)}"]`
  const link = element?.closest('main a')?.getAttribute('href')
  return link ? `a[href="${CSS.escape(link)}"]` : null
}

/** Whether the new page, or a dialog above it, has already given the focus to something. */
function isTaken(main: HTMLElement) {
  const focused = document.activeElement
  return focused !== main && (main.contains(focused) || focused?.closest('[role="dialog"]') != null)
}

function enter(element: HTMLElement) {
  if (element.tabIndex < 0) element.tabIndex = -1
  element.focus({ preventScroll: true })
}

/** Rows may still be on their way. Whoever does something else in the meantime is not called back. */
function enterOnceThere(main: HTMLElement, selector: string, waiting: AbortController) {
  const seek = () => {
    const place = main.querySelector<HTMLElement>(selector)
    const control = place?.matches(CONTROL) ? place : place?.querySelector<HTMLElement>(CONTROL)
    if (!control) return
    waiting.abort()
    control.focus()
  }
  const observer = new MutationObserver(seek)
  const { signal } = waiting
  signal.addEventListener('abort', () => observer.disconnect())
  for (const act of ['keydown', 'pointerdown', 'wheel']) {
    window.addEventListener(act, () => waiting.abort(), { capture: true, passive: true, signal })
  }
  observer.observe(main, { childList: true, subtree: true })
  seek()
}
