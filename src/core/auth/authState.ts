import { accessRoleIdOf } from '../access/permissions.ts'
import { currentApiAccess } from '../access/readPermissions.ts'
import { bumpSessionGeneration, setForbiddenHandler, setUnauthorizedHandler } from '../api/admin.ts'
import { ApiClientError } from '../api/error.ts'
import { forgetDrafts } from '../drafts.ts'
import { isDeviceOnline } from '../online.ts'
import { clearLoginFlowState, lockApp } from './appLock.ts'
import { changeAuthState, getAuthState } from './authStore.ts'
import { takeHostedSession } from './hostedSession.ts'
import {
  hasAdminAccess,
  type IdentityResult,
  membershipRoleAndTitle,
  NO_ACCESS,
  resolveApprovedInstituteUser,
  restoreIdentityFromHostedSession,
} from './identity.ts'
import { landAtHome, landOnThisPage } from './landingPage.ts'
import { fetchAdminMe, invalidateMeCache, type MeResponse } from './me.ts'
import { bindRegistrationUser } from './registrationState.ts'
import { ADMIN_SESSION_KEY, type AuthUser, readStoredApiUser } from './session.ts'
import { beginSessionTurn } from './sessionTurn.ts'
import {
  applyActiveInstituteToStoredSession,
  clearActiveInstituteFromStoredSession,
  mergeUserProfilePatch,
  saveAdminSession,
  type UserProfilePatch,
} from './sessionWrites.ts'
import {
  type SignUpForm,
  signInStaffWithOtp,
  signInStaffWithPassword,
  signInWithEmail,
  signUpApplicant,
} from './signInPaths.ts'
import { clearLocalSessionState, purgeSignedInData, resetQueryStateForNewSession, signOutRemote } from './signOut.ts'
import type { StaffFirstLogin, StaffPasswordLogin } from './staffSecrets.ts'
import { hasStoredRefreshToken } from './storedSession.ts'

function storeUser(user: AuthUser) {
  saveAdminSession(user)
  changeAuthState({ user, status: 'authenticated' })
}

const SESSION_ENDED = 'Your session has ended. Please sign in again.'

const messageOf = (error: unknown, fallback: string) => (error instanceof Error && error.message) || fallback

/** Signs in with what this device still holds of the last session. A stored user works at once, also without network. */
export async function restoreSession() {
  const isCurrent = beginSessionTurn()
  const stored = readStoredApiUser()
  if (stored) bindRegistrationUser(stored.id)
  changeAuthState({ user: stored, status: stored ? 'authenticated' : 'loading' })
  try {
    const user = await restoreUser()
    if (!isCurrent()) return
    if (user) storeUser(user)
    else if (!stored) forgetUser()
  } catch (error) {
    // An outage takes nothing from a stored user. Whom the service has refused has lost the hosted session by now.
    if (!isCurrent() || (stored && hasStoredRefreshToken())) return
    // The service's own words for an old token help nobody.
    if (stored) await signOutLocally(error instanceof ApiClientError ? SESSION_ENDED : messageOf(error, SESSION_ENDED))
    else forgetUser(messageOf(error, 'Session restore failed'))
  }
}

async function restoreUser(): Promise<AuthUser | null> {
  const result = await restoreIdentityFromHostedSession()
  return result && (await admit(result))
}

async function admit(result: IdentityResult): Promise<AuthUser> {
  bindRegistrationUser(result.user.id)
  return resolveApprovedInstituteUser(result)
}

function forgetUser(error: string | null = null) {
  clearLocalSessionState()
  changeAuthState({ user: null, status: 'unauthenticated', error })
}

export const signIn = (email: string, password: string) => enter(() => signInWithEmail(email, password))
export const signInWithStaffOtp = (login: StaffFirstLogin) => enter(() => signInStaffWithOtp(login))
export const signInWithStaffPassword = (login: StaffPasswordLogin) => enter(() => signInStaffWithPassword(login))
export const signUp = (form: SignUpForm) => enter(() => signUpApplicant(form), 'Sign up failed. Please try again.')

async function enter(path: () => Promise<IdentityResult>, failure = 'Login failed. Please try again.') {
  // The end of the last session would otherwise take this one with it.
  await endings
  const isCurrent = beginSessionTurn()
  changeAuthState({ status: 'loading', error: null })
  try {
    const result = await path()
    resetQueryStateForNewSession()
    const user = await admit(result)
    clearLoginFlowState()
    lockApp()
    storeUser(user)
  } catch (error) {
    if (isCurrent()) changeAuthState({ user: null, status: 'unauthenticated', error: messageOf(error, failure) })
    throw error
  }
}

/** Settles when no sign-out is under way any more. */
let endings: Promise<unknown> = Promise.resolve()

function followEnding<Result>(ending: Promise<Result>): Promise<Result> {
  endings = Promise.allSettled([endings, ending])
  return ending
}

/** The screens stay for a moment, and what they still ask for is refused. That must not end the session once more. */
let isLeaving = false

async function signOutLocally(error: string | null = null) {
  beginSessionTurn()
  isLeaving = true
  if (error === null) landAtHome()
  else landOnThisPage(getAuthState().user?.id)
  bumpSessionGeneration()
  await purgeSignedInData()
  isLeaving = false
  changeAuthState({ user: null, status: 'unauthenticated', error })
}

const isAtWork = () => getAuthState().status === 'authenticated' && !isLeaving

/** Resolves when this device has forgotten the user. The service is told meanwhile, if it can be reached. */
export async function signOut() {
  const session = takeHostedSession()
  forgetDrafts()
  const local = signOutLocally()
  void followEnding(local.then(() => signOutRemote(session)))
  await local
}

let refusedEnding: Promise<void> | null = null

/** For a session that the service no longer accepts. Requests are refused in groups: the first one ends it for all. */
export function endRefusedSession(reason = SESSION_ENDED) {
  if (!isAtWork()) return
  const end = async () => {
    await signOutRemote(takeHostedSession())
    // Meanwhile the user may have signed out.
    if (isAtWork()) await signOutLocally(reason)
  }
  refusedEnding ??= followEnding(end()).finally(() => {
    refusedEnding = null
  })
}

/** When another tab signs the user out, or somebody else in, this one must not go on under the old name or page. */
function followOtherTabs({ key }: Pick<StorageEvent, 'key'>) {
  const { user } = getAuthState()
  if (!user || (key !== null && key !== ADMIN_SESSION_KEY)) return
  const stored = readStoredApiUser()
  if (!stored) void signOutLocally('You were signed out in another window.')
  else if (stored.id !== user.id) globalThis.location.replace('/')
  else if (stored.name !== user.name || stored.phone !== user.phone)
    changeAuthState({ user: mergeUserProfilePatch(user, stored) })
}

/** For as long as somebody is signed in. Answers how to stop. */
export function followSession(): () => void {
  const ended = new AbortController()
  const { signal } = ended
  setUnauthorizedHandler(() => endRefusedSession())
  setForbiddenHandler(followRefusal)
  window.addEventListener('storage', followOtherTabs, { signal })
  for (const event of ['focus', 'visibilitychange', 'online']) window.addEventListener(event, refreshRights, { signal })
  const timer = setInterval(refreshRights, RIGHTS_READ_AGAIN_MS)
  return () => {
    clearInterval(timer)
    setUnauthorizedHandler(null)
    setForbiddenHandler(null)
    ended.abort()
  }
}

// Another window may have taken the stored user to another institute. This one stays in its own.

/** The user's own changes of name or address, or the user that an activation has just stored. */
export function patchAuthenticatedUser(patch: UserProfilePatch) {
  const stored = readStoredApiUser()
  if (!stored) return changeAuthState({ error: 'Cannot patch identity without an active API session.' })
  saveAdminSession(mergeUserProfilePatch(stored, patch))
  const { user } = getAuthState()
  changeAuthState({ user: mergeUserProfilePatch(user?.instituteId ? user : stored, patch), status: 'authenticated' })
}

function changeOwnUser(user: AuthUser) {
  if (readStoredApiUser()?.instituteId === user.instituteId) saveAdminSession(user)
  changeAuthState({ user })
}

/** Makes the session follow the institute on screen. */
export function applyApiActiveInstitute(instituteId: string, instituteName: string) {
  // At a start it is the institute of the last visit: its saved rows are right and stay.
  if (readStoredApiUser()?.instituteId !== instituteId.trim()) {
    beginSessionTurn()
    // Its pages have begun to load already.
    resetQueryStateForNewSession(instituteId.trim())
  }
  const user = applyActiveInstituteToStoredSession(instituteId, instituteName)
  if (user) changeAuthState({ user })
  void applyInstituteRole(instituteId.trim())
}

const RIGHTS_MAX_AGE_MS = 10_000
/** So long a window that stays open may show pages that its user has lost. The service refuses them at once. */
const RIGHTS_READ_AGAIN_MS = 20_000

/** Whoever is at the window works with the rights of now. Out of reach, the known ones go on to count. */
export function refreshRights() {
  void readRights(RIGHTS_MAX_AGE_MS)
}

async function readRights(maxAge: number) {
  const { user } = getAuthState()
  const isAtWindow = document.visibilityState === 'visible' && isDeviceOnline()
  if (user?.instituteId && isAtWindow) await applyInstituteRole(user.instituteId, maxAge)
}

let refusal: Promise<void> | null = null

/** The service has refused what the known rights allow. One look tells for all that is refused meanwhile, itself too. */
function followRefusal() {
  if (refusal) return
  invalidateMeCache()
  refusal = readRights(0).finally(() => {
    refusal = null
  })
}

const isMemberOf = ({ platformOperator, institutes }: MeResponse, instituteId: string) =>
  platformOperator.active ||
  institutes.some((membership) => membership.instituteId === instituteId && membership.status === 'active')

/** Suspended or removed meanwhile. A new start leads to another institute of the user, if there is one. */
function leaveInstitute(me: MeResponse) {
  if (hasAdminAccess(me)) globalThis.location.reload()
  else endRefusedSession(NO_ACCESS)
}

/** People can be the principal of one institute and a teacher in another. */
async function applyInstituteRole(instituteId: string, maxAge?: number) {
  const userId = getAuthState().user?.id
  const [access, me] = await Promise.all([currentApiAccess(instituteId, maxAge), fetchAdminMe().catch(() => null)])
  const { user } = getAuthState()
  if (!user || user.id !== userId || user.instituteId !== instituteId) return
  if (me && !isMemberOf(me, instituteId)) return leaveInstitute(me)
  const { role, title } = me ? membershipRoleAndTitle(me.institutes, instituteId) : user
  const accessRoleId = accessRoleIdOf(access)
  const isChanged = role !== user.role || title !== user.title || accessRoleId !== user.accessRoleId
  if (isChanged) changeOwnUser({ ...user, role, title, accessRoleId })
}

export function clearApiActiveInstitutePresentation() {
  bumpSessionGeneration()
  const user = clearActiveInstituteFromStoredSession()
  if (user) changeAuthState({ user })
}
