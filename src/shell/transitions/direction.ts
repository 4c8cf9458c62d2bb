export type NavDirection = 'forward' | 'back' | 'none'

/** Set on the root element while one module slides out for the next. */
const ATTRIBUTE = 'data-tv-nav-dir'

export function setNavDirection(direction: NavDirection) {
  if (direction === 'none') document.documentElement.removeAttribute(ATTRIBUTE)
  else document.documentElement.setAttribute(ATTRIBUTE, direction)
}

/** Sets the direction before the action, so that the page that it opens comes in from the correct side. */
export function runWithDirection(action: () => void, direction: NavDirection = 'forward') {
  if (direction !== 'none') setNavDirection(direction)
  action()
}

export function isModuleSliding() {
  return document.documentElement.hasAttribute(ATTRIBUTE)
}
