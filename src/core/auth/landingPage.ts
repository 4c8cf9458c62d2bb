import { isAdminPage } from '../pageLabels.ts'

const HOME = '/'

function pageOnScreen() {
  const path = globalThis.location?.pathname ?? HOME
  return isAdminPage(path) ? path + (globalThis.location?.search ?? '') : HOME
}

// Never stored: nobody else at this device learns what was looked at.
let landingPage = pageOnScreen()

/** Where a sign-in leads: to the link that the visitor came by, or to the page on which the session has ended. */
export const getLandingPage = () => landingPage

/** When a session ends. After a sign-out the next user begins at home. */
export function setLandingPage({ isSignOut }: { isSignOut: boolean }) {
  landingPage = isSignOut ? HOME : pageOnScreen()
}
