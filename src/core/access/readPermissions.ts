import { getAdminApiClient } from '../api/admin.ts'
import { requireUuid } from '../api/ids.ts'
import { withQuery } from '../api/lists.ts'
import { signedInUserId } from '../auth/session.ts'
import { removeKey, writeJson } from '../storage.ts'
import {
  type ApiAccessState,
  getApiAccessState,
  KEPT_KEY,
  type MyAccessPermissions,
  NOTHING_KNOWN,
  readKept,
  readKeptState,
  setApiAccessState,
} from './permissions.ts'

interface PermissionsRequest {
  /** The user and the institute that it is for. */
  subject: string
  at: number
  state: Promise<ApiAccessState>
}

/** Every other answer comes too late: for an institute that was left, or with the rights of before. */
let latest: PermissionsRequest | null = null

function keep(userId: string, instituteId: string, answer: MyAccessPermissions) {
  writeJson(KEPT_KEY, { userId, institutes: { ...readKept(userId).institutes, [instituteId]: answer } })
}

/** At sign-out: also for the next start. */
export function clearApiAccessState() {
  removeKey(KEPT_KEY)
  leaveInstitute()
}

function leaveInstitute() {
  latest = null
  setApiAccessState(NOTHING_KNOWN)
}

async function fetchMyAccessPermissions(instituteId: string) {
  const query = { institute_id: requireUuid(instituteId, 'institute_id') }
  return getAdminApiClient().get<MyAccessPermissions>(withQuery('/api/v1/me/access/permissions', query))
}

/**
 * Loads the user's permissions in an institute and answers them. Never fails: without an answer, the last known ones
 * count, or else none. During a sign-in no session is stored yet, so the caller names the user.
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

/** The permissions as this page has read them, or is just reading them: a start asks for them twice. */
export async function currentApiAccess(instituteId: string, maxAge = Infinity): Promise<ApiAccessState> {
  const subject = `${signedInUserId()} ${instituteId}`
  const isCurrent = latest?.subject === subject && Date.now() - latest.at <= maxAge
  return latest && isCurrent ? latest.state : syncApiAccessPermissions(instituteId)
}

async function loadPermissions(userId: string, instituteId: string, isLatest: () => boolean): Promise<ApiAccessState> {
  const known = readKeptState(userId, instituteId)
  if (known && getApiAccessState().instituteId !== instituteId) setApiAccessState(known)

  const answer = await fetchMyAccessPermissions(instituteId).catch(() => null)
  const state: ApiAccessState = { ...(answer ?? known ?? NOTHING_KNOWN), instituteId }
  if (isLatest()) {
    if (answer) keep(userId, instituteId, answer)
    else latest = null
    // An equal answer must not draw menu and page anew.
    if (JSON.stringify(state) !== JSON.stringify(getApiAccessState())) setApiAccessState(state)
  }
  return state
}
