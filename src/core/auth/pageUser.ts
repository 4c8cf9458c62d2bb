import { getAuthState } from './authStore.ts'
import { signedInUserId } from './session.ts'
import { readStoredSession } from './storedSession.ts'

let userId: string | null = null
/** The user's account at the hosted sign-in. */
let accountId: string | undefined

/**
 * The user who works on this page. Unlike `signedInUserId`, this stays the same when the session ends, because a change
 * may read something first and be sent only then. It also ignores who is signed in in another window.
 */
export function pageUserId(): string | null {
  const current = getAuthState().user?.id ?? userId
  if (current !== userId) accountId = readStoredSession().user?.id
  userId = current
  return userId
}

/**
 * The user to whom the stored tokens belong. Null while somebody else signs in in another window, which stores the new
 * tokens first and the new user a moment later. On a full device, the user may not be stored at all.
 */
export function sessionUserId(): string | null {
  const storedId = readStoredSession().user?.id
  const isOther = accountId !== undefined && storedId !== undefined && storedId !== accountId
  return isOther ? null : (signedInUserId() ?? userId)
}

/** Makes the page free for the next user. Call only after `changesSettled`. */
export function releasePage() {
  userId = null
  accountId = undefined
}
