/** What a list scrolls in: itself or, on phones, the page or dialog around it. */
export function scrollAreaOf(list: Element): Element {
  for (let area: Element | null = list; area; area = area.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(area).overflowY)) return area
  }
  return list
}

/** How far a list has been scrolled past the upper edge of what it scrolls in. */
export const scrolledPast = (list: Element, area: Element) =>
  area === list ? list.scrollTop : area.getBoundingClientRect().top - list.getBoundingClientRect().top

/** Brings the first rows into view, or those `top` pixels further down, unless they are there. */
export function scrollToStart(list: Element, top = 0) {
  const area = scrollAreaOf(list)
  const past = scrolledPast(list, area)
  if (area === list ? past !== top : past > 0 || top > 0) area.scrollBy(0, top - past)
}
