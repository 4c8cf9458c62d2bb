import { readRecord } from '../storage/storage.ts'
import { signedInUserId } from './session.ts'

/** Storage key of the hosted sign-in's tokens. */
export const HOSTED_SESSION_KEY = 'tavrin.admin.supabase.auth.v1'

export interface StoredSession {
  access_token?: string
  refresh_token?: string
  /** Seconds since 1970. */
  expires_at?: number
  /** Seconds from its beginning to its end. */
  expires_in?: number
  user?: { id?: string }
}

export const readStoredSession = (): StoredSession => readRecord(HOSTED_SESSION_KEY)

export const hasStoredRefreshToken = () => Boolean(readStoredSession().refresh_token)

/** True when the page was opened by a link from a mail that signs the user in. */
export const urlCarriesSession = () => /[#&]access_token=/.test(globalThis.location?.hash ?? '')

/**
 * Whether a session in the URL may be used. It must not replace a user on this device, even one whose session has just
 * expired: they have to sign out first.
 */
export const mayUseSessionFromUrl = () => !hasStoredRefreshToken() && signedInUserId() === null
