import type { StaffOtpDispatch } from '../../core/auth/staffSignIn.ts'

interface SignupOtpSubject {
  apiBaseUrl: string
  /** The applicant's email address, which identifies the code. */
  subjectKey: string
  channel: 'mobile'
}

/** Uses `fetch` directly, because the applicant has no account yet, and so no token to send or to renew. */
async function post(apiBaseUrl: string, operation: string, body: object) {
  const response = await fetch(`${apiBaseUrl.replace(/\/$/, '')}/api/v1/auth/signup/${operation}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  })
  const answer = (await response.json().catch(() => null)) as {
    data?: Record<string, unknown> | null
    error?: { message?: string }
  } | null
  return { data: response.ok ? answer?.data : null, message: answer?.error?.message }
}

/** Sends a code to the mobile number that the applicant has given. */
export async function requestSignupOtp({
  apiBaseUrl,
  subjectKey,
  channel,
  destination,
}: SignupOtpSubject & { destination: string }): Promise<StaffOtpDispatch> {
  const { data, message } = await post(apiBaseUrl, 'request-otp', { subject_key: subjectKey, channel, destination })
  if (!data) throw new Error(message || 'Unable to send verification code.')
  return data as unknown as StaffOtpDispatch
}

export async function verifySignupOtp({
  apiBaseUrl,
  subjectKey,
  channel,
  otp,
}: SignupOtpSubject & { otp: string }): Promise<{ grant: string; expiresAt: string }> {
  const { data, message } = await post(apiBaseUrl, 'verify-otp', { subject_key: subjectKey, channel, otp })
  const { grant, expiresAt } = data ?? {}
  if (typeof grant !== 'string' || typeof expiresAt !== 'string' || !grant || !expiresAt) {
    throw new Error(message || 'Incorrect or expired code.')
  }
  return { grant, expiresAt }
}
