import { LEGAL_PATHS, movedTo, SIGNED_OUT_PATH } from '../core/auth/paths.ts'
import { type RegistrationGate, routeForRegistrationStatus } from '../core/auth/registrationGate.ts'
import { PAGES_FOR_EVERYBODY } from '../core/pages/openPages.ts'
import { isAdminPage, pageLabelFor } from '../core/pages/pageLabels.ts'

export interface UserVisit {
  path: string
  gate: RegistrationGate
  /** The role is known and may not open the page. */
  forbidden: boolean
  /** The page to open after a sign-in. */
  landingPage: string
}

/**
 * These pages never redirect to the home page. If the role does not include the home page itself, `PageRedirect` opens
 * the first page of the menu.
 */
const OPEN_TO_EVERY_ROLE = ['/', ...PAGES_FOR_EVERYBODY]

/** Public pages from which a signed-in user is redirected to `landingPage`. */
const EXIT_PATHS = [SIGNED_OUT_PATH, '/login', '/splash']

/** The path to redirect a signed-in user to; null to stay. */
export function userRedirect({ path, gate, forbidden, landingPage }: UserVisit): string | null {
  const moved = movedTo(path)
  if (moved) return moved
  if (LEGAL_PATHS.includes(path) || gate.kind === 'loading') return null
  if (gate.kind !== 'allow') {
    const status = routeForRegistrationStatus(gate.kind)
    return status === path ? null : (status ?? null)
  }
  if (EXIT_PATHS.includes(path)) return landingPage
  if (path === '/signup') return '/'
  if (forbidden && isAdminPage(path) && !OPEN_TO_EVERY_ROLE.includes(path)) return '/'
  return null
}

interface ClosedPage extends Pick<UserVisit, 'path' | 'forbidden'> {
  moduleEnabled: boolean
  /** Whether the user may change the switches on the modules page. If not, the reason says who can. */
  maySwitchOn: boolean
}

/** Why a page is closed to the user, to explain the redirect, for example after opening a colleague's link. */
export function closedPageReason({ path, forbidden, moduleEnabled, maySwitchOn }: ClosedPage): string | null {
  if (!isAdminPage(path) || OPEN_TO_EVERY_ROLE.includes(path)) return null
  if (forbidden)
    return `${pageLabelFor(path)} is not available to your role. Your principal or administrator can give you access.`
  if (moduleEnabled) return null
  const reason = `${pageLabelFor(path)} is switched off on this device.`
  return maySwitchOn ? reason : `${reason} Your principal or administrator can switch it on here, under Modules.`
}
