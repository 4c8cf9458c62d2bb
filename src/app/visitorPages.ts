import { lazyPage } from '../shell/loading/lazyPage.tsx'

/** The pages that need no sign-in, each with its file, which is named after the route. */
export const visitorPages = {
  cookies: lazyPage(() => import('../administration/cookies.tsx')),
  login: lazyPage(() => import('../onboarding/login.tsx')),
  'forgot-password': lazyPage(() => import('../onboarding/forgot-password.tsx')),
  'forgot-pin': lazyPage(() => import('../onboarding/forgot-pin.tsx')),
  'institute-setup': lazyPage(() => import('../onboarding/institute-setup.tsx')),
  'pending-verification': lazyPage(() => import('../onboarding/pending-verification.tsx')),
  'verify-email-otp': lazyPage(() => import('../onboarding/verify-email-otp.tsx')),
  'verify-mobile-otp': lazyPage(() => import('../onboarding/verify-mobile-otp.tsx')),
  privacy: lazyPage(() => import('../administration/privacy.tsx')),
  signup: lazyPage(() => import('../onboarding/signup.tsx')),
  splash: lazyPage(() => import('../onboarding/splash.tsx')),
  terms: lazyPage(() => import('../administration/terms.tsx')),
  welcome: lazyPage(() => import('../onboarding/welcome.tsx')),
}
