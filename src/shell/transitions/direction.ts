export type NavDirection = 'forward' | 'back' | 'none'

/** The mark on the root element while one module slides out for the next. */
const ATTRIBUTE = 'data-tv-nav-dir'

export function setNavDirection(direction: NavDirection) {
  if (direction === 'none') document.documentElement.removeAttribute(ATTRIBUTE)
  else document.documentElement.setAttribute(ATTRIBUTE, direction)
}

/** Marks the direction first, so that the page that the action opens knows from which side to come. */
export function runWithDirection(action: () => void, direction: NavDirection = 'forward') {
  if (direction !== 'none') setNavDirection(direction)
  action()
}

export function isModuleSliding() {
  return document.documentElement.hasAttribute(ATTRIBUTE)
}
