import { accessRoleIdOf } from '../access/permissions.ts'
import { syncApiAccessPermissions } from '../access/readPermissions.ts'
import { ApiClientError } from '../api/error.ts'
import { isUuid } from '../api/ids.ts'
import { initialsOf } from '../format/names.ts'
import {
  clearActiveInstituteId,
  readActiveInstituteId,
  resolveActiveInstitute,
  storeSelectedInstituteId,
} from '../institute/activeInstitute.ts'
import { getInstitute } from '../institute/records.ts'
import { getSupabaseAccessToken, signOutHostedSession } from './hostedSession.ts'
import { fetchAdminMe, type InstituteRoleCode, invalidateMeCache, type MeInstitute, type MeResponse } from './me.ts'
import { ensureRegistrationSync, type InstituteRegistration } from './registration.ts'
import { needsInstituteActivation } from './registrationState.ts'
import { type AdminRole, type AuthUser, loadAdminSession } from './session.ts'
import { followSessionTurn } from './sessionTurn.ts'
import { saveAdminSession } from './sessionWrites.ts'

/** The result of a sign-in or a restored session, before it is stored. */
export interface IdentityResult {
  user: AuthUser
  meInstitutes: MeInstitute[]
  activeInstituteId: string | null
}

const INSTITUTE_ROLE_TO_ADMIN_ROLE: Record<InstituteRoleCode, AdminRole> = {
  institute_admin: 'super_admin',
  principal: 'principal',
  vice_principal: 'vice_principal',
  coordinator: 'coordinator',
  teacher: 'teacher',
  accountant: 'accountant',
  it_admin: 'it_admin',
  admissions_officer: 'admissions_officer',
  staff: 'coordinator',
}

const adminRoleOf = (code: string): AdminRole | undefined =>
  Object.hasOwn(INSTITUTE_ROLE_TO_ADMIN_ROLE, code)
    ? INSTITUTE_ROLE_TO_ADMIN_ROLE[code as InstituteRoleCode]
    : undefined

export function hasAdminAccess({ profile, platformOperator, institutes }: MeResponse): boolean {
  if (profile.status !== 'active') return false
  if (platformOperator.active) return true
  return institutes.some(
    ({ status, roles }) => (status === 'active' || status === 'approved') && roles.some((code) => adminRoleOf(code)),
  )
}

/** True for a user who has registered an institute and waits for the review. */
const isPendingApplicant = ({ profile, platformOperator, institutes }: MeResponse) =>
  profile.status === 'active' && !platformOperator.active && institutes.length === 0

/** Returns the user's role and title in an institute. Both come from the first role of the membership. */
export function membershipRoleAndTitle(memberships: MeInstitute[], instituteId: string | null) {
  const membership = memberships.find((each) => each.instituteId === instituteId) ?? memberships[0]
  const code = membership?.roles[0] ?? 'staff'
  return { role: adminRoleOf(code) ?? 'coordinator', title: code.replaceAll('_', ' ') }
}

export const nameInitials = (displayName: string) => initialsOf(displayName.toUpperCase(), 2) || 'U'

function buildAuthUser(
  me: MeResponse,
  instituteId: string | null,
  instituteName: string,
  accessRoleId?: string,
): AuthUser {
  const now = new Date().toISOString()
  return {
    id: me.user.id,
    email: me.profile.email ?? '',
    name: me.profile.displayName,
    initials: nameInitials(me.profile.displayName),
    ...membershipRoleAndTitle(me.institutes, instituteId),
    accessRoleId,
    instituteId: instituteId ?? '',
    instituteName,
    isVerified: me.profile.status === 'active',
    mfaEnabled: false,
    createdAt: now,
    lastLoginAt: now,
  }
}

interface HydrationOptions {
  /** Who may sign in. Applicants become unverified users without an institute. */
  admits?: 'staff' | 'applicants' | 'both'
  /** At the start of a page, use the cached answer of `/me`: no other user was signed in before. */
  isPageStart?: boolean
}

/** Loads the user of an access token with role and rights, and chooses the active institute. */
export async function hydrateAdminIdentity(
  accessToken: string,
  requestedInstituteId?: string,
  { admits = 'staff', isPageStart = false }: HydrationOptions = {},
): Promise<IdentityResult> {
  const isCurrent = followSessionTurn()
  // The cached answer may belong to another user, or be older than an approval.
  if (!isPageStart) invalidateMeCache()
  const me = await readIdentity(accessToken, isCurrent)
  assertCurrent(isCurrent)
  if (!hasAdminAccess(me)) {
    const isApplicant = isPendingApplicant(me)
    if (admits === 'staff' || !isApplicant) return refuse(isApplicant ? UNDER_REVIEW : NO_ACCESS)
    const user = { ...buildAuthUser(me, null, ''), isVerified: false }
    return { user, meInstitutes: me.institutes, activeInstituteId: null }
  }
  if (admits === 'applicants') return refuse(NEEDS_PIN)

  const instituteId = chooseInstitute(me, requestedInstituteId)
  const [instituteName, access] = await Promise.all([
    instituteId ? fetchInstituteName(instituteId) : UNNAMED,
    syncApiAccessPermissions(instituteId, me.user.id),
  ])
  assertCurrent(isCurrent)
  return {
    user: buildAuthUser(me, instituteId, instituteName, accessRoleIdOf(access)),
    meInstitutes: me.institutes,
    activeInstituteId: instituteId,
  }
}

const UNDER_REVIEW =
  'Your institute registration is still under review. Open Pending verification after signup, or wait for Korvo approval.'
export const NO_ACCESS = 'This account does not have active Tavrin Admin access.'
const NEEDS_PIN = 'This account already has an institute. Choose “Login” below and enter your PIN as well.'
const UNNAMED = 'Institute'

function assertCurrent(isCurrent: () => boolean) {
  if (!isCurrent()) throw new Error('The sign-in was interrupted. Please try again.')
}

async function readIdentity(accessToken: string, isCurrent: () => boolean): Promise<MeResponse> {
  try {
    return await fetchAdminMe(accessToken)
  } catch (error) {
    if (error instanceof ApiClientError && error.status === 401 && isCurrent()) await leaveSession()
    throw error
  }
}

async function refuse(message: string): Promise<never> {
  await leaveSession()
  throw new Error(message)
}

async function leaveSession() {
  clearActiveInstituteId()
  await signOutHostedSession()
}

function chooseInstitute(me: MeResponse, requestedId: string | undefined): string | null {
  // Platform operators may open institutes that they are not members of, and stay there after a reload.
  const wantedId = requestedId ?? readActiveInstituteId()
  const options = me.platformOperator.active && isUuid(wantedId) ? { allowInstituteIds: [wantedId] } : {}
  if (requestedId) {
    try {
      storeSelectedInstituteId(requestedId, me.institutes, options)
    } catch {
      // The user may not open this institute, so one of their own is chosen.
    }
  }
  return resolveActiveInstitute(me.institutes, readActiveInstituteId(), options).instituteId
}

const fetchInstituteName = (instituteId: string) =>
  getInstitute(instituteId).then(
    ({ name }) => name || UNNAMED,
    () => UNNAMED,
  )

/** The user of the hosted session that this device still holds; null without one. */
export async function restoreIdentityFromHostedSession(): Promise<IdentityResult | null> {
  const accessToken = await getSupabaseAccessToken()
  if (!accessToken) return null
  // Reviews take days, so applicants must stay signed in after a reload to see the result.
  const stored = loadAdminSession()
  const isApplicant = stored !== null && !stored.isVerified && !stored.instituteId
  return hydrateAdminIdentity(accessToken, undefined, { admits: isApplicant ? 'both' : 'staff', isPageStart: true })
}

type ActivationFailureReason = 'no_token' | 'no_institute' | 'hydrate_failed' | 'no_membership'

export type ActivationResult =
  | { ok: true; user: AuthUser; activeInstituteId: string }
  | { ok: false; reason: ActivationFailureReason; message: string }

const activationFailure = (reason: ActivationFailureReason, message: string): ActivationResult => ({
  ok: false,
  reason,
  message,
})

type ApprovedRegistration = Pick<InstituteRegistration, 'instituteId'>

let activation: Promise<ActivationResult> | null = null

/**
 * Opens the approved institute for its applicant and stores the session. Never throws. The route guard and the status
 * page both call this when they learn of the approval, and share one attempt.
 */
export function activateApprovedRegistration(registration: ApprovedRegistration): Promise<ActivationResult> {
  activation ??= activate(registration).finally(() => {
    activation = null
  })
  return activation
}

async function activate({ instituteId }: ApprovedRegistration): Promise<ActivationResult> {
  const accessToken = await getSupabaseAccessToken()
  if (!accessToken) return activationFailure('no_token', 'Sign-in session expired.')
  if (!instituteId) return activationFailure('no_institute', 'Approved registration has no institute id.')

  let identity: IdentityResult
  try {
    identity = await hydrateAdminIdentity(accessToken, instituteId, { admits: 'both' })
  } catch (error) {
    return activationFailure('hydrate_failed', (error as Error).message || 'Unable to load account identity.')
  }
  if (!identity.meInstitutes.some((each) => each.instituteId === instituteId && each.status === 'active')) {
    return activationFailure('no_membership', 'Institute membership is not active yet. Try refreshing in a moment.')
  }
  if (identity.activeInstituteId !== instituteId) {
    return activationFailure('no_membership', 'Could not bind the approved institute.')
  }
  const user = { ...identity.user, instituteId, isVerified: true }
  saveAdminSession(user)
  return { ok: true, user, activeInstituteId: instituteId }
}

/** Returns the user to sign in. An applicant whose institute has been approved enters it at once. */
export async function resolveApprovedInstituteUser({ user }: IdentityResult): Promise<AuthUser> {
  // Staff have no registration under review, so their sign-in does not wait for the service to return one.
  if (user.isVerified) return user
  const registration = await ensureRegistrationSync(user.id)
  if (!registration || !needsInstituteActivation(user, registration)) return user
  const result = await activateApprovedRegistration(registration)
  return result.ok ? result.user : user
}
