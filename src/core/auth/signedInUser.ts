import { accessRoleIdOf } from '../access/permissions.ts'
import { currentApiAccess } from '../access/readPermissions.ts'
import { abandonReads, bumpSessionGeneration, setForbiddenHandler, setUnauthorizedHandler } from '../api/admin.ts'
import { changesSettled } from '../api/changesUnderWay.ts'
import { isDeviceOnline } from '../online.ts'
import { endRefusedSession, signOutLocally } from './authState.ts'
import { changeAuthState, getAuthState } from './authStore.ts'
import { hasAdminAccess, membershipRoleAndTitle, NO_ACCESS } from './identity.ts'
import { fetchAdminMe, invalidateMeCache, type MeResponse } from './me.ts'
import { ADMIN_SESSION_KEY, type AuthUser, readStoredApiUser } from './session.ts'
import { beginSessionTurn } from './sessionTurn.ts'
import {
  applyActiveInstituteToStoredSession,
  clearActiveInstituteFromStoredSession,
  mergeUserProfilePatch,
  saveAdminSession,
  type UserProfilePatch,
} from './sessionWrites.ts'
import { resetQueryStateForNewSession } from './signOut.ts'

/**
 * Follows a sign-out, another user's sign-in or a changed profile in another tab, so that this tab does not go on with
 * the old user.
 */
function followOtherTabs({ key }: Pick<StorageEvent, 'key'>) {
  const { user } = getAuthState()
  if (!user || (key !== null && key !== ADMIN_SESSION_KEY)) return
  const stored = readStoredApiUser()
  if (!stored) void signOutLocally('You were signed out in another window.')
  else if (stored.id !== user.id) void openForOtherUser()
  else if (stored.name !== user.name || stored.phone !== user.phone)
    changeAuthState({ user: mergeUserProfilePatch(user, stored) })
}

/** Loads the page again for the user who has signed in in another tab. Changes under way are kept first. */
async function openForOtherUser() {
  abandonReads()
  // Close the page of the last user: it could load nothing more, and would ask whether to leave its unsaved changes.
  changeAuthState({ user: null, status: 'loading' })
  await changesSettled()
  globalThis.location.replace('/')
}

/** Starts following the session while a user is signed in. Returns a function that stops it. */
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

/** Applies changes of the user's own profile, or the user that an activation has just stored. */
export function patchAuthenticatedUser(patch: UserProfilePatch) {
  const stored = readStoredApiUser()
  if (!stored) return changeAuthState({ error: 'Cannot patch identity without an active API session.' })
  saveAdminSession(mergeUserProfilePatch(stored, patch))
  // Another window may have stored a different institute. This window stays in its own.
  const { user } = getAuthState()
  changeAuthState({ user: mergeUserProfilePatch(user?.instituteId ? user : stored, patch), status: 'authenticated' })
}

/** Sets the session's institute to the one on screen. */
export function applyApiActiveInstitute(instituteId: string, instituteName: string) {
  // When the page starts, the session usually has this institute already, from the last visit. Its saved queries are
  // then still valid.
  if (readStoredApiUser()?.instituteId !== instituteId.trim()) {
    beginSessionTurn()
    // Keep the new institute's queries: its pages are already loading.
    resetQueryStateForNewSession(instituteId.trim())
  }
  const user = applyActiveInstituteToStoredSession(instituteId, instituteName)
  if (user) changeAuthState({ user })
  void applyInstituteRole(instituteId.trim())
}

export function clearApiActiveInstitutePresentation() {
  bumpSessionGeneration()
  const user = clearActiveInstituteFromStoredSession()
  if (user) changeAuthState({ user })
}

const RIGHTS_MAX_AGE_MS = 10_000
/**
 * How often an open window reads its user's rights again. Until then, it may show pages that the user may no longer
 * open, but the service already refuses their requests.
 */
const RIGHTS_READ_AGAIN_MS = 20_000

/** Reads the user's rights again. When the service cannot be reached, the known ones stay. */
export function refreshRights() {
  void readRights(RIGHTS_MAX_AGE_MS)
}

async function readRights(maxAge: number) {
  const { user } = getAuthState()
  const isAtWindow = document.visibilityState === 'visible' && isDeviceOnline()
  if (user?.instituteId && isAtWindow) await applyInstituteRole(user.instituteId, maxAge)
}

let refusal: Promise<void> | null = null

/**
 * After a 403 for something that the known rights allow, reads the rights again. Any 403 that arrives during this read,
 * even for the read itself, does not start another read.
 */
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

/**
 * Called when the user was suspended or removed from the institute on screen. A reload opens another of the user's
 * institutes. If there is none, the session ends.
 */
function leaveInstitute(me: MeResponse) {
  if (hasAdminAccess(me)) globalThis.location.reload()
  else endRefusedSession(NO_ACCESS)
}

/**
 * Changes the signed-in user in this window, and in the stored session too unless another window has meanwhile stored a
 * different institute there.
 */
function changeOwnUser(user: AuthUser) {
  if (readStoredApiUser()?.instituteId === user.instituteId) saveAdminSession(user)
  changeAuthState({ user })
}

/** Reads role and rights for the institute, because a user can be principal in one and teacher in another. */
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
