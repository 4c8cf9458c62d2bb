/** The papers that an applicant accepts. Anybody may read them at any time. */
export const LEGAL_PATHS = ['/terms', '/privacy', '/cookies']

/** Shown without a signed-in user, and without the chrome. */
export const PUBLIC_PATHS: ReadonlySet<string> = new Set([
  '/splash',
  '/welcome',
  '/login',
  '/signup',
  '/forgot-password',
  '/forgot-pin',
  '/pending-verification',
  '/verify-email-otp',
  '/verify-mobile-otp',
  '/institute-setup',
  ...LEGAL_PATHS,
])

const SIGNED_IN_EXIT_PATHS: ReadonlySet<string> = new Set(['/welcome', '/login', '/splash'])

/** Pages that a signed-in user leaves for the home page. */
export const isSignedInExitPath = (path: string) => SIGNED_IN_EXIT_PATHS.has(path)

export const SIGNED_OUT_PATH = '/welcome'
