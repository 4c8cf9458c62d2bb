import { isSignedInExitPath, LEGAL_PATHS, PUBLIC_PATHS, SIGNED_OUT_PATH } from '../core/auth/paths.ts'
import {
  pendingRouteForOnboardingPath,
  type RegistrationGate,
  routeForRegistrationStatus,
} from '../core/auth/registrationGate.ts'
import { isAdminPage } from '../core/pageLabels.ts'

export type GuardState = {
  path: string
  auth: 'pending' | 'signed-in' | 'signed-out'
  gate: RegistrationGate
  /** The role is known and may not open the page. */
  forbidden: boolean
  /** Where a sign-in leads. */
  landingPage: string
}

/** Pages that no role can be given, so none can be refused. */
const OPEN_TO_EVERY_ROLE = ['/', '/setup']

export const isPublicPath = (path: string) => PUBLIC_PATHS.has(path)

/** Where the visitor has to go instead, or null to stay. */
export function guardRedirect({ path, auth, gate, forbidden, landingPage }: GuardState): string | null {
  const onboarding = pendingRouteForOnboardingPath(path)
  if (onboarding) return onboarding
  if (auth === 'pending' || LEGAL_PATHS.includes(path)) return null
  if (auth === 'signed-out') return isPublicPath(path) ? null : SIGNED_OUT_PATH
  if (gate.kind === 'loading') return null
  if (gate.kind !== 'allow') {
    const status = routeForRegistrationStatus(gate.kind)
    return status === path ? null : (status ?? null)
  }
  if (isSignedInExitPath(path)) return landingPage
  if (path === '/signup') return '/'
  if (forbidden && isAdminPage(path) && !OPEN_TO_EVERY_ROLE.includes(path)) return '/'
  return null
}
