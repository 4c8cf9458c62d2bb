import { isPublicPath } from './paths.ts'
import { signedInUserId } from './session.ts'

const HOME = '/'

// The page to open after the next sign-in. Kept only in memory, so that other users of this device cannot see which
// page was open.
let landingPage = HOME
/**
 * The user whose session ended on `landingPage`. Null if a visitor followed a link to that page, which works for any
 * user.
 */
let lastUserId: string | null = null

/**
 * The page to open after the sign-in: the link that the visitor followed, or the page on which the same user's session
 * ended.
 */
export const getLandingPage = () => (lastUserId === null || lastUserId === signedInUserId() ? landingPage : HOME)

/** Remembers the current page. Call before redirecting to the sign-in. */
export function rememberLandingPage(userId: string | null = null) {
  const { pathname, search } = window.location
  // A path that begins with "//name" would lead to another host.
  const path = pathname.replace(/^\/+/, '/')
  // The router treats "/Login/" like "/login".
  landingPage = isPublicPath(path.replace(/\/+$/, '').toLowerCase()) ? HOME : path + search
  lastUserId = userId
}

/** After a sign-out, the next user starts on the home page. */
export function resetLandingPage() {
  landingPage = HOME
}
