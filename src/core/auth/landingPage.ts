import { isPublicPath } from './paths.ts'

const HOME = '/'

// Never stored: nobody else at this device learns what was looked at.
let landingPage = HOME

/** Where a sign-in leads: to the link that the visitor came by, or to the page on which the session has ended. */
export const getLandingPage = () => landingPage

/** Before a visitor is led away from the page on screen. */
export function landOnThisPage() {
  const { pathname, search } = window.location
  // "//name" would mean another host.
  const path = pathname.replace(/^\/+/, '/')
  // The router takes "/Login/" for "/login".
  landingPage = isPublicPath(path.replace(/\/+$/, '').toLowerCase()) ? HOME : path + search
}

/** After a sign-out the next user begins at home. */
export function landAtHome() {
  landingPage = HOME
}
