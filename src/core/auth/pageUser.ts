import { signedInUserId } from './session.ts'

let userId: string | null = null

/**
 * The user who works on this page. Unlike `signedInUserId`, this stays the same when the session ends, because a change
 * may read something first and be sent only then.
 */
export const pageUserId = () => (userId ??= signedInUserId())

/** Makes the page free for the next user. Call only after `changesSettled`. */
export function releasePage() {
  userId = null
}
