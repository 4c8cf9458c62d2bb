import type { AnyRouter } from '@tanstack/react-router'

const CONTROL = 'a, [tabindex="0"]'

/**
 * Manages the focus when the page changes: a new page focuses its heading, and going back focuses the row or link that
 * the user had left from. A form that takes the focus itself keeps it.
 */
export function followPageFocus(router: AnyRouter) {
  /** Where the focus was when a page was left, by the key of its history entry. */
  const left = new Map<string | undefined, Place | null>()
  let arrived = new AbortController()

  router.subscribe('onBeforeNavigate', ({ fromLocation, pathChanged }) => {
    if (fromLocation && pathChanged) left.set(fromLocation.state.__TSR_key, placeOf(document.activeElement))
  })

  router.subscribe('onRendered', ({ fromLocation, toLocation, pathChanged }) => {
    if (!fromLocation || !pathChanged) return
    arrived.abort()
    arrived = new AbortController()
    const main = document.querySelector('main')
    if (!main || isTaken(main)) return
    enter(main.querySelector('h1') ?? main)
    const place = left.get(toLocation.state.__TSR_key)
    if (place) enterOnceThere(main, place, arrived)
  })
}

interface Place {
  selector: string
  /** Position among the elements that match `selector`, because Home has several links to the same page. */
  index: number
}

function placeOf(element: Element | null): Place | null {
  const row = element?.closest<HTMLElement>('[data-row]')
  if (row) return { selector: `[data-row="${CSS.escape(row.dataset.row!)}"]`, index: 0 }
  const link = element?.closest('main a[href]')
  if (!link) return null
  const selector = `a[href="${CSS.escape(link.getAttribute('href')!)}"]`
  return { selector, index: [...document.querySelectorAll(`main ${selector}`)].indexOf(link) }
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

/**
 * Focuses the row or link that the user had left from. It may still be loading, so wait for it until the user does
 * something else.
 */
function enterOnceThere(main: HTMLElement, { selector, index }: Place, waiting: AbortController) {
  const seek = () => {
    const place = main.querySelectorAll<HTMLElement>(selector)[index]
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
