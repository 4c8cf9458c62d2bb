import { isPublicPath } from './paths.ts'
import { signedInUserId } from './session.ts'

const HOME = '/'

// Never stored: nobody else at this device learns what was looked at.
let landingPage = HOME
/** Whose session ended there. A link is for whoever signs in. */
let lastUserId: string | null = null

/** Where a sign-in leads: to the link that the visitor came by, or to the page on which the user's session has ended. */
export const getLandingPage = () => (lastUserId === null || lastUserId === signedInUserId() ? landingPage : HOME)

/** Before a visitor is led away from the page on screen. */
export function landOnThisPage(userId: string | null = null) {
  const { pathname, search } = window.location
  // "//name" would mean another host.
  const path = pathname.replace(/^\/+/, '/')
  // The router takes "/Login/" for "/login".
  landingPage = isPublicPath(path.replace(/\/+$/, '').toLowerCase()) ? HOME : path + search
  lastUserId = userId
}

/** After a sign-out the next user begins at home. */
export function landAtHome() {
  landingPage = HOME
}
