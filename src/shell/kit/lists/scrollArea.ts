/** The element in which a list scrolls: itself or, on phones, the page or dialog around it. */
export function scrollAreaOf(list: Element): Element {
  for (let area: Element | null = list; area; area = area.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(area).overflowY)) return area
  }
  return list
}

/** How far a list has been scrolled past the upper edge of its scroll area. */
export const scrolledPast = (list: Element, area: Element) =>
  area === list ? list.scrollTop : area.getBoundingClientRect().top - list.getBoundingClientRect().top

/** Scrolls to the first rows, or to those `top` pixels further down, unless they are already in view. */
export function scrollToStart(list: Element, top = 0) {
  const area = scrollAreaOf(list)
  const past = scrolledPast(list, area)
  if (area === list ? past !== top : past > 0 || top > 0) area.scrollBy(0, top - past)
}
