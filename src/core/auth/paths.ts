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

/** Whether visitors may open the page without signing in. Such pages are shown without the menu and header. */
export const isPublicPath = (path: string) => PUBLIC_PATHS.has(path)

/** The path that replaces a path from an older mail; null for all other paths. */
export const movedTo = (path: string) => (FORMER_PENDING_PATHS.includes(path) ? PENDING_PATH : null)

export const SIGNED_OUT_PATH = '/welcome'

/** The path to redirect a visitor to; null to stay. */
export const visitorRedirect = (path: string) => movedTo(path) ?? (isPublicPath(path) ? null : SIGNED_OUT_PATH)
