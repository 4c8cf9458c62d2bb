const DEAD_ZONE_PX = 12
const AXIS_RATIO = 1.4
const COMMIT_PX = 64
const FLICK_PX = 36
const FLICK_PX_PER_MS = 0.35
const RUBBER_BAND = 0.22

/** The direction of a drag, "open" until it is clear. */
export function dragAxis(dx: number, dy: number): 'open' | 'horizontal' | 'vertical' {
  const [x, y] = [Math.abs(dx), Math.abs(dy)]
  if (x < DEAD_ZONE_PX && y < DEAD_ZONE_PX) return 'open'
  if (y >= AXIS_RATIO * x) return 'vertical'
  return x > AXIS_RATIO * y ? 'horizontal' : 'open'
}

/** Whether the finger has moved far or quickly enough to change the module. */
export function commitsSwipe(dx: number, durationMs: number) {
  const distance = Math.abs(dx)
  return distance >= COMMIT_PX || (distance >= FLICK_PX && distance / Math.max(1, durationMs) >= FLICK_PX_PER_MS)
}

/** Returns how far the page follows the finger: only a little towards a side without a module. */
export function dragOffset(dx: number, hasNeighbour: boolean) {
  return hasNeighbour ? dx : dx * RUBBER_BAND
}

/** Elements in which a sideways drag has another meaning. */
const SWIPE_IGNORE_SELECTORS = [
  'input',
  'textarea',
  'select',
  'option',
  "[contenteditable='true']",
  "[contenteditable='']",
  '[data-otp-input]',
  '[data-pin-input]',
  '[data-signature-pad]',
  '[data-swipe-nav-ignore]',
  "[role='tablist']",
  "[role='textbox']",
  "[role='searchbox']",
  "[role='slider']",
  "[role='spinbutton']",
  "[role='combobox']",
].join(',')

export function ignoresSwipe(target: EventTarget | null, container: HTMLElement) {
  if (!(target instanceof Element)) return true
  const owner = target.closest(SWIPE_IGNORE_SELECTORS)
  if (owner && container.contains(owner)) return true
  for (let element: Element | null = target; element; element = element.parentElement) {
    if (scrollsSideways(element)) return true
    if (element === container) return false
  }
  return false
}

function scrollsSideways(element: Element) {
  if (element.scrollWidth <= element.clientWidth + 2) return false
  return ['auto', 'scroll', 'overlay'].includes(getComputedStyle(element).overflowX)
}
