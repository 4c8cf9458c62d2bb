import type { AnyRouter } from '@tanstack/react-router'
import { STILL_MS } from '../kit/lists/useMovedRows.ts'

const ROW = '[data-row], tr, li, [role="listitem"]'
/**
 * Controls that may get the focus. Links to phone numbers and email addresses may not, because the next Enter would
 * call or write to somebody.
 */
const CONTROLS = 'a[href]:not([href^="tel:"], [href^="mailto:"]), button, input, select, textarea, [tabindex="0"]'

/** Where the focus was: the control, and its position within each element around it, from the inside outwards. */
interface Place {
  control: HTMLElement
  around: { parent: Element; child: Element; index: number }[]
}

/**
 * Some controls disappear when they are used: an approved request leaves the list, and its button with it. The focus
 * then moves to the row that takes its place, not to the top of the page.
 */
export function keepLostFocus(main: HTMLElement, router: AnyRouter) {
  let place: Place | null = null
  let isByKey = false
  /** Whether the user has scrolled the control out of view. */
  let isOutOfView = false
  let heldUntil = 0
  const ended = new AbortController()
  const { signal } = ended

  document.addEventListener(
    'focusin',
    ({ target }) => {
      // Dialogs and menus restore the focus themselves.
      if (!(target instanceof HTMLElement) || target.closest('dialog, [popover]')) return
      place = target !== main && main.contains(target) ? placeOf(target, main) : null
      isOutOfView = false
    },
    { signal },
  )
  for (const act of ['keydown', 'pointerdown']) {
    document.addEventListener(act, () => (isByKey = act === 'keydown'), { capture: true, passive: true, signal })
  }
  // Blocks Enter and Space for a moment, so that holding or pressing the key twice does not decide the next row as
  // well.
  const holdKeys = (event: KeyboardEvent) => {
    if (performance.now() > heldUntil || (event.key !== 'Enter' && event.key !== ' ')) return
    event.preventDefault()
    event.stopPropagation()
    if (event.repeat) heldUntil = performance.now() + STILL_MS
  }
  document.addEventListener('keydown', holdKeys, { capture: true, signal })
  const followScrolling = ({ target }: Event) => {
    const area = target instanceof Element ? target : document.documentElement
    if (place && isByKey && area.contains(place.control)) isOutOfView = !isWithin(area, place.control)
  }
  document.addEventListener('scroll', followScrolling, { capture: true, passive: true, signal })
  const observer = new MutationObserver(() => {
    if (!place || !isByKey || document.activeElement !== document.body) return
    if (place.control.isConnected) {
      // The control was disabled while its action was running.
      if (!place.control.matches(':disabled')) place.control.focus({ preventScroll: true })
    } else if (isOutOfView) {
      // Scrolling a long list removes rows too, on a slow device long afterwards. Focus the list itself, so that it stays
      // there, and the next key goes on scrolling it.
      const rows = place.around.find(({ parent }) => parent.isConnected)?.parent
      place = null
      rows?.closest<HTMLElement>('[tabindex="0"]')?.focus({ preventScroll: true })
    } else {
      const next = successorOf(place)
      if (next) heldUntil = performance.now() + STILL_MS
      next?.focus()
    }
  })
  observer.observe(document.body, { subtree: true, childList: true, attributeFilter: ['disabled'] })
  // When another page opens, forget the place, because the new page focuses its heading.
  const stopFollowing = router.subscribe('onBeforeNavigate', ({ pathChanged }) => {
    if (pathChanged) place = null
  })
  return () => {
    ended.abort()
    observer.disconnect()
    stopFollowing()
  }
}

/** Returns whether some of the control is in the visible part of its scroll area, or of the window. */
function isWithin(area: Element, control: HTMLElement) {
  const edges = area === document.documentElement ? { top: 0, bottom: innerHeight } : area.getBoundingClientRect()
  const { top, bottom } = control.getBoundingClientRect()
  return bottom > edges.top && top < edges.bottom
}

function placeOf(control: HTMLElement, main: HTMLElement): Place {
  const around: Place['around'] = []
  for (let child: Element = control; child !== main; child = child.parentElement!) {
    const parent = child.parentElement!
    around.push({ parent, child, index: [...parent.children].indexOf(child) })
  }
  return { control, around }
}

/**
 * Returns the control to focus in place of the one that has disappeared: in the element that is now at its position, or
 * else in the nearest element after or before it.
 */
function successorOf({ control, around }: Place) {
  for (const { parent, child, index } of around) {
    if (!parent.isConnected) continue
    const [heir, ...others] = [...parent.children].slice(index)
    // The content is still loading, so wait for the next change of the page.
    if (heir?.querySelector('.skeleton')) return undefined
    const before = [...parent.children].slice(0, index).reverse()
    const next = [heir, ...others, ...before].find((element) => element && controlsOf(element).length > 0)
    if (!next) continue
    // In the next row, focus the same button as before.
    const place = next.matches(ROW) ? controlsOf(child).indexOf(control) : 0
    return controlsOf(next).at(Math.max(0, Math.min(place, controlsOf(next).length - 1)))
  }
  return undefined
}

const controlsOf = (area: Element) =>
  [area, ...area.querySelectorAll(CONTROLS)].filter(
    (control): control is HTMLElement =>
      control instanceof HTMLElement &&
      control.matches(CONTROLS) &&
      control.tabIndex >= 0 &&
      !control.matches(':disabled'),
  )
