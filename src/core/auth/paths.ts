/** The papers that an applicant accepts. Anybody may read them at any time. */
export const LEGAL_PATHS = ['/terms', '/privacy', '/cookies']

export const PENDING_PATH = '/pending-verification'
/** Links in older mails lead to these pages. All that they did is now on one. */
const FORMER_PENDING_PATHS = ['/verify-email-otp', '/verify-mobile-otp', '/institute-setup']

const PUBLIC_PATHS = new Set([
  '/splash',
  '/welcome',
  '/login',
  '/signup',
  '/forgot-password',
  '/forgot-pin',
  PENDING_PATH,
  ...FORMER_PENDING_PATHS,
  ...LEGAL_PATHS,
])

/** Shown without a signed-in user, and without the chrome. */
export const isPublicPath = (path: string) => PUBLIC_PATHS.has(path)

/** Where a former address leads, for whoever comes by it. */
export const movedTo = (path: string) => (FORMER_PENDING_PATHS.includes(path) ? PENDING_PATH : null)

export const SIGNED_OUT_PATH = '/welcome'

/** Where somebody who is not signed in has to go instead, or null to stay. */
export const visitorRedirect = (path: string) => movedTo(path) ?? (isPublicPath(path) ? null : SIGNED_OUT_PATH)
