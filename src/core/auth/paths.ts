/** The legal documents that an applicant accepts. They are open to everyone. */
export const LEGAL_PATHS = ['/terms', '/privacy', '/cookies']

export const PENDING_PATH = '/pending-verification'
/** Links in older mails open these paths. The pending page has replaced them. */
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

/** The new path for a former one; null for all others. */
export const movedTo = (path: string) => (FORMER_PENDING_PATHS.includes(path) ? PENDING_PATH : null)

export const SIGNED_OUT_PATH = '/welcome'

/** The path to redirect a visitor to; null to stay. */
export const visitorRedirect = (path: string) => movedTo(path) ?? (isPublicPath(path) ? null : SIGNED_OUT_PATH)
