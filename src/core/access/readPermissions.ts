import { getAdminApiClient } from '../api/admin.ts'
import { requireUuid } from '../api/ids.ts'
import { withQuery } from '../api/lists.ts'
import { signedInUserId } from '../auth/session.ts'
import { removeKey, writeJson } from '../storage/storage.ts'
import { isRecent } from '../timing/recent.ts'
import {
  type ApiAccessState,
  getApiAccessState,
  KEPT_KEY,
  type MyAccessPermissions,
  NOTHING_KNOWN,
  permissionsAsked,
  readSavedAccessState,
  readSavedPermissions,
  setApiAccessState,
} from './permissions.ts'

interface PermissionsRequest {
  /** User id and institute id of the request. */
  subject: string
  at: number
  state: Promise<ApiAccessState>
}

/**
 * The latest request for permissions. Answers to older requests are ignored, because they are for another institute or
 * out of date.
 */
let latest: PermissionsRequest | null = null

function keep(userId: string, instituteId: string, answer: MyAccessPermissions) {
  writeJson(KEPT_KEY, { userId, institutes: { ...readSavedPermissions(userId).institutes, [instituteId]: answer } })
}

/** Forgets the permissions at sign-out, including the saved ones. */
export function clearApiAccessState() {
  removeKey(KEPT_KEY)
  leaveInstitute()
}

function leaveInstitute() {
  latest = null
  permissionsAsked.set(false)
  setApiAccessState(NOTHING_KNOWN)
}

async function fetchMyAccessPermissions(instituteId: string) {
  const query = { institute_id: requireUuid(instituteId, 'institute_id') }
  return getAdminApiClient().get<MyAccessPermissions>(withQuery('/api/v1/me/access/permissions', query))
}

/**
 * Loads and returns the user's permissions in an institute. Never fails: without an answer, the last known permissions
 * are used, or none. During a sign-in no session is stored yet, so the caller passes `userId`.
 */
export async function syncApiAccessPermissions(
  instituteId: string | null,
  userId = signedInUserId() ?? '',
): Promise<ApiAccessState> {
  if (!instituteId) {
    leaveInstitute()
    return NOTHING_KNOWN
  }
  const request: PermissionsRequest = {
    subject: `${userId} ${instituteId}`,
    at: Date.now(),
    state: loadPermissions(userId, instituteId, () => latest === request),
  }
  latest = request
  return request.state
}

/**
 * Returns the permissions that this page has already loaded or is loading, because a page start asks for them twice.
 * Loads them again if they are older than `maxAge`.
 */
export async function currentApiAccess(instituteId: string, maxAge = Infinity): Promise<ApiAccessState> {
  const subject = `${signedInUserId()} ${instituteId}`
  const isCurrent = latest?.subject === subject && isRecent(latest.at, maxAge)
  return latest && isCurrent ? latest.state : syncApiAccessPermissions(instituteId)
}

async function loadPermissions(userId: string, instituteId: string, isLatest: () => boolean): Promise<ApiAccessState> {
  const known = readSavedAccessState(userId, instituteId)
  if (getApiAccessState().instituteId !== instituteId) {
    permissionsAsked.set(false)
    if (known) setApiAccessState(known)
  }

  const answer = await fetchMyAccessPermissions(instituteId).catch(() => null)
  const state: ApiAccessState = { ...(answer ?? known ?? NOTHING_KNOWN), instituteId }
  if (isLatest()) {
    if (answer) keep(userId, instituteId, answer)
    else latest = null
    // Keep the old state if nothing has changed, to avoid a re-render of menu and page.
    if (JSON.stringify(state) !== JSON.stringify(getApiAccessState())) setApiAccessState(state)
    permissionsAsked.set(true)
  }
  return state
}
