import { removeKey, writeText } from '../storage/storage.ts'

const UNLOCKED_KEY = 'tv_app_unlocked_session_v1'

/** Marks this tab as unlocked by its user. */
export function setAppUnlocked(unlocked = true) {
  if (unlocked) writeText(UNLOCKED_KEY, '1', 'session')
  else removeKey(UNLOCKED_KEY, 'session')
}

export const lockApp = () => setAppUnlocked(false)

/** Removes what the sign-in pages have stored about a sign-in that is not finished. */
export const clearLoginFlowState = () => removeKey('tv_login_flow_session_v1', 'session')
