import { readJson } from '../storage.ts'

/** Who is signed in on this device, from the stored session record. */
export function signedInUserId(): string | null {
  const record = readJson('tv_admin_session_v1')
  if (typeof record !== 'object' || record === null || !('userId' in record)) return null
  return typeof record.userId === 'string' && record.userId ? record.userId : null
}
