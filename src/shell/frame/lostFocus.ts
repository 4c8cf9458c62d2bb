import type { AnyRouter } from '@tanstack/react-router'
import { STILL_MS } from '../kit/lists/useMovedRows.ts'

const ROW = '[data-row], tr, li, [role="listitem"]'
const CONTROLS = 'a[href], button, input, select, textarea, [tabindex="0"]'

/** Where the keyboard is: its control, what that stands in, and the place of its row among the others. */
interface Place {
  control: HTMLElement
  controlIndex: number
  /** From the inside outwards. */
  around: Element[]
  row: Element | null
  rowIndex: number
}

/**
 * Some controls go with their own work: an approved request leaves the list, and its button with it. The keyboard then
 * goes on in the row that has taken the place, and not at the top of the page.
 */
export function keepLostFocus(main: HTMLElement, router: AnyRouter) {
  let place: Place | null = null
  let isByKey = false
  let heldUntil = 0
  const ended = new AbortController()
  const { signal } = ended

  document.addEventListener(
    'focusin',
    ({ target }) => {
      // Dialogs and menus give it back.
      if (!(target instanceof HTMLElement) || target.closest('dialog, [popover]')) return
      place = target !== main && main.contains(target) ? placeOf(target, main) : null
    },
    { signal },
  )
  for (const act of ['keydown', 'pointerdown']) {
    document.addEventListener(act, () => (isByKey = act === 'keydown'), { capture: true, passive: true, signal })
  }
  // Whoever holds Enter down or presses it twice has decided one row, not the next as well.
  const holdKeys = (event: KeyboardEvent) => {
    if (performance.now() > heldUntil || (event.key !== 'Enter' && event.key !== ' ')) return
    event.preventDefault()
    event.stopPropagation()
    if (event.repeat) heldUntil = performance.now() + STILL_MS
  }
  document.addEventListener('keydown', holdKeys, { capture: true, signal })
  const observer = new MutationObserver(() => {
    if (!place || !isByKey || document.activeElement !== document.body) return
    if (!place.control.isConnected) {
      const next = successorOf(place)
      if (next) heldUntil = performance.now() + STILL_MS
      next?.focus({ preventScroll: true })
    } else if (!place.control.matches(':disabled')) {
      // It was disabled for the time of its work.
      place.control.focus({ preventScroll: true })
    }
  })
  observer.observe(document.body, { subtree: true, childList: true, attributeFilter: ['disabled'] })
  // A new page begins at its heading.
  const stopFollowing = router.subscribe('onBeforeNavigate', ({ pathChanged }) => {
    if (pathChanged) place = null
  })
  return () => {
    ended.abort()
    observer.disconnect()
    stopFollowing()
  }
}

function placeOf(control: HTMLElement, main: HTMLElement): Place {
  const around: Element[] = []
  for (let element: Element | null = control; element && element !== main; element = element.parentElement) {
    around.push(element.parentElement!)
  }
  const row = control.closest(ROW)
  return {
    control,
    controlIndex: row ? controlsOf(row).indexOf(control) : 0,
    around,
    row,
    rowIndex: row ? [...row.parentElement!.children].indexOf(row) : 0,
  }
}

function successorOf({ around, row, rowIndex, controlIndex }: Place) {
  if (row?.isConnected && controlsOf(row).length > 0) return at(controlsOf(row), controlIndex)
  const remaining = around.find((element) => element.isConnected && controlsOf(element).length > 0)
  if (!remaining) return undefined
  const rows = [...remaining.querySelectorAll(ROW)].filter((other) => controlsOf(other).length > 0)
  const next = row && at(rows, rowIndex)
  return next ? at(controlsOf(next), controlIndex) : controlsOf(remaining)[0]
}

/** The one in this place, or else the last before it. */
const at = <Item>(items: Item[], index: number) => items[Math.min(index, items.length - 1)]

const controlsOf = (area: Element) =>
  [area, ...area.querySelectorAll(CONTROLS)].filter(
    (control): control is HTMLElement =>
      control instanceof HTMLElement &&
      control.matches(CONTROLS) &&
      control.tabIndex >= 0 &&
      !control.matches(':disabled'),
  )
