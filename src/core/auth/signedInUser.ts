import { accessRoleIdOf } from '../access/permissions.ts'
import { currentApiAccess } from '../access/readPermissions.ts'
import { bumpSessionGeneration, setForbiddenHandler, setUnauthorizedHandler } from '../api/admin.ts'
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

/** The user's own changes of name or address, or the user that an activation has just stored. */
export function patchAuthenticatedUser(patch: UserProfilePatch) {
  const stored = readStoredApiUser()
  if (!stored) return changeAuthState({ error: 'Cannot patch identity without an active API session.' })
  saveAdminSession(mergeUserProfilePatch(stored, patch))
  // Another window may have taken the stored user to another institute. This one stays in its own.
  const { user } = getAuthState()
  changeAuthState({ user: mergeUserProfilePatch(user?.instituteId ? user : stored, patch), status: 'authenticated' })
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

export function clearApiActiveInstitutePresentation() {
  bumpSessionGeneration()
  const user = clearActiveInstituteFromStoredSession()
  if (user) changeAuthState({ user })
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

/** What is stored may belong to the institute of another window by now, and then stays as it is. */
function changeOwnUser(user: AuthUser) {
  if (readStoredApiUser()?.instituteId === user.instituteId) saveAdminSession(user)
  changeAuthState({ user })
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
