import { abandonReads, bumpSessionGeneration } from '../api/admin.ts'
import { changesSettled } from '../api/changesUnderWay.ts'
import { ApiClientError } from '../api/error.ts'
import { counted } from '../format/counted.ts'
import { ownedBy } from '../offline/items.ts'
import { readWholeQueue } from '../offline/storedQueue.ts'
import { forgetDrafts } from '../storage/drafts.ts'
import { formsWithoutDraft } from '../storage/formsWithoutDraft.ts'
import { clearLoginFlowState, lockApp } from './appLock.ts'
import { changeAuthState, getAuthState } from './authStore.ts'
import { takeHostedSession } from './hostedSession.ts'
import { type IdentityResult, resolveApprovedInstituteUser, restoreIdentityFromHostedSession } from './identity.ts'
import { rememberLandingPage, resetLandingPage } from './landingPage.ts'
import { releasePage } from './pageUser.ts'
import { bindRegistrationUser } from './registrationState.ts'
import { type AuthUser, readStoredApiUser } from './session.ts'
import { beginSessionTurn } from './sessionTurn.ts'
import { saveAdminSession } from './sessionWrites.ts'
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

/** The reason why the session of a user has ended, and what became of changes that the service does not have. */
function sessionEndText(reason: string, userId: string | null, isTextLost: boolean) {
  const { length } = readWholeQueue().filter(ownedBy('admin', userId))
  const unsent = length > 0 && `${counted(length, 'unsent change is', 'unsent changes are')} saved on this device.`
  return [reason, unsent, isTextLost && 'What you had just typed was not saved.'].filter(Boolean).join(' ')
}

const messageOf = (error: unknown, fallback: string) => (error instanceof Error && error.message) || fallback

/** Restores the last session from this device. A stored user can work at once, also offline. */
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
    // A stored user stays signed in during an outage. Once the service has refused the session, its refresh token is
    // gone.
    if (!isCurrent() || (stored && hasStoredRefreshToken())) return
    // The service's message about an expired token would not help the user.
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
  // A sign-out that is still running would otherwise end the new session too.
  await endings
  const isCurrent = beginSessionTurn()
  changeAuthState({ status: 'loading', error: null })
  // What the last user has begun must not be sent under the new name.
  await changesSettled()
  releasePage()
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

/** Resolves when no sign-out is running. */
let endings: Promise<unknown> = Promise.resolve()

function followEnding<Result>(ending: Promise<Result>): Promise<Result> {
  endings = Promise.allSettled([endings, ending])
  return ending
}

/**
 * True during a sign-out. The screens are still open and their requests are refused, which must not end the session
 * again.
 */
let isLeaving = false

/** Without a `reason`, the user has signed out here. */
export async function signOutLocally(reason: string | null = null) {
  beginSessionTurn()
  isLeaving = true
  const userId = getAuthState().user?.id ?? null
  const isTextLost = formsWithoutDraft.get() > 0
  if (reason === null) resetLandingPage()
  else rememberLandingPage(userId)
  bumpSessionGeneration()
  abandonReads()
  await purgeSignedInData()
  isLeaving = false
  // Only now, because a change that was refused with the session has been queued meanwhile.
  const error = reason && sessionEndText(reason, userId, isTextLost)
  changeAuthState({ user: null, status: 'unauthenticated', error })
}

const isAtWork = () => getAuthState().status === 'authenticated' && !isLeaving

/** Resolves when the user's data is removed from this device. The service is told afterwards, if it can be reached. */
export async function signOut() {
  const session = takeHostedSession()
  forgetDrafts()
  const local = signOutLocally()
  void followEnding(local.then(() => signOutRemote(session)))
  await local
}

let refusedEnding: Promise<void> | null = null

/**
 * Ends a session that the service no longer accepts. Several requests are usually refused at once: the first ends the
 * session for all.
 */
export function endRefusedSession(reason?: string) {
  if (!isAtWork()) return
  const end = async () => {
    await signOutRemote(takeHostedSession())
    // The user may have signed out in the meantime.
    if (isAtWork()) await signOutLocally(reason ?? SESSION_ENDED)
  }
  refusedEnding ??= followEnding(end()).finally(() => {
    refusedEnding = null
  })
}
