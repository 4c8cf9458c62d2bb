import { readRecord } from '../storage.ts'
import { signedInUserId } from './session.ts'

/** Where the hosted sign-in keeps its tokens on this device. */
export const HOSTED_SESSION_KEY = 'tavrin.admin.supabase.auth.v1'

export interface StoredSession {
  access_token?: string
  refresh_token?: string
  /** Seconds since 1970. */
  expires_at?: number
}

export const readStoredSession = (): StoredSession => readRecord(HOSTED_SESSION_KEY)

export const hasStoredRefreshToken = () => Boolean(readStoredSession().refresh_token)

/** A link from a mail can bring one. */
export const urlCarriesSession = () => /[#&]access_token=/.test(globalThis.location?.hash ?? '')

/** It takes nobody's place who is at work here, also if that session has just run out: first it has to be ended. */
export const mayAdoptLink = () => !hasStoredRefreshToken() && signedInUserId() === null
