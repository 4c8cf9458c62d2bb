import type { Uuid } from '../api/wireTypes.ts'
import { codeCheck, codeRequest, identity, postForStaff, type StaffIdentity } from './staffSignIn.ts'

// Requests with a password or PIN. Separate from `staffSignIn.ts`, because the first steps of the sign-in page do not
// need them.

export interface StaffPasswordLogin extends StaffIdentity {
  password: string
  pin: string
  /** "Stay signed in". Has no effect yet: the service keeps every session for 30 days. */
  remember?: boolean
}

export interface StaffFirstLogin extends StaffPasswordLogin {
  otp?: string
  mobileOtp?: string
  emailOtp?: string
  mobileOtpGrant?: string
  emailOtpGrant?: string
}

export interface StaffLoginResult {
  accessToken: string
  refreshToken: string
  instituteId: Uuid
  displayName: string
}

/**
 * Whether the text is a real grant. When a one-time code is skipped, the sign-in pages store a note instead of its
 * grant, and the note must not be sent to the service.
 */
const isOtpGrant = (text: string | undefined) => /^[0-9a-f]{64}$/i.test(text ?? '')
const sentGrant = (text: string | undefined) => (isOtpGrant(text) ? text : undefined)

interface TokenAnswer {
  access_token: string
  refresh_token: string
  institute_id: Uuid
  display_name: string
}

const toLoginResult = (answer: TokenAnswer): StaffLoginResult => ({
  accessToken: answer.access_token,
  refreshToken: answer.refresh_token,
  instituteId: answer.institute_id,
  displayName: answer.display_name,
})

export async function verifyStaffPasswordLogin(login: StaffPasswordLogin): Promise<StaffLoginResult> {
  const { password, pin } = login
  return toLoginResult(await postForStaff<TokenAnswer>('password-login', { ...identity(login), password, pin }))
}

export async function verifyStaffLogin(login: StaffFirstLogin): Promise<StaffLoginResult> {
  const answer = await postForStaff<TokenAnswer>('verify-login', {
    ...identity(login),
    otp: login.otp,
    mobile_otp: login.mobileOtp,
    email_otp: login.emailOtp,
    mobile_otp_grant: sentGrant(login.mobileOtpGrant),
    email_otp_grant: sentGrant(login.emailOtpGrant),
    password: login.password,
    pin: login.pin,
  })
  return toLoginResult(answer)
}

export const requestStaffPasswordResetOtp = codeRequest('forgot-password/')
export const verifyStaffPasswordResetOtp = codeCheck('forgot-password/')
export const requestStaffPinResetOtp = codeRequest('forgot-pin/')
export const verifyStaffPinResetOtp = codeCheck('forgot-pin/')

interface StaffOtpGrants {
  mobileOtpGrant: string
  emailOtpGrant?: string
}

const grants = ({ mobileOtpGrant, emailOtpGrant }: StaffOtpGrants) => ({
  mobile_otp_grant: mobileOtpGrant,
  email_otp_grant: sentGrant(emailOtpGrant),
})

export const completeStaffPasswordReset = (reset: StaffIdentity & StaffOtpGrants & { newPassword: string }) =>
  postForStaff<unknown>('forgot-password/complete', {
    ...identity(reset),
    ...grants(reset),
    new_password: reset.newPassword,
  })

export const completeStaffPinReset = (reset: StaffIdentity & StaffOtpGrants & { newPin: string }) =>
  postForStaff<unknown>('forgot-pin/complete', { ...identity(reset), ...grants(reset), new_pin: reset.newPin })
