/** Scrolls the chosen option of a list into view, without moving the page behind the list. */
export function showChosen(list: HTMLElement | null) {
  const option = list?.querySelector(
    '[aria-selected="true"], [aria-checked="true"], [aria-pressed="true"], [aria-current="page"]',
  )
  if (!list || !option) return
  const view = list.getBoundingClientRect()
  const place = option.getBoundingClientRect()
  const isInView =
    place.top >= view.top && place.bottom <= view.bottom && place.left >= view.left && place.right <= view.right
  if (isInView) return
  list.scrollBy({
    top: (place.top + place.bottom - view.top - view.bottom) / 2,
    left: (place.left + place.right - view.left - view.right) / 2,
  })
}
