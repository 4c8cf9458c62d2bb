import { askOpenly } from '../api/openClient.ts'
import type { Uuid } from '../api/wireTypes.ts'
import { cachedAdminFetch } from '../query/memoryCache.ts'

export type OtpChannel = 'mobile' | 'email'

export interface StaffLoginInstitute {
  id: Uuid
  name: string
  code: string
  kind: string
  logoUrl: string | null
}

export interface StaffLoginMode {
  displayName: string
  /** A first sign-in: a one-time code comes before the password. */
  requiresOtp: boolean
}

export interface StaffOtpDispatch {
  /** "••••••3210" */
  maskedDestination: string
  /** The code itself. Only services for development send it. */
  devOtp?: string
}

/** Proof that a one-time code was right: 64 hexadecimal digits. */
export interface StaffOtpGrant {
  grant: string
}

interface StaffIdentity {
  instituteId: Uuid
  /** E-mail address, mobile number or login name. */
  identifier: string
}

export interface StaffPasswordLogin extends StaffIdentity {
  password: string
  pin: string
  /** "Stay signed in". Changes nothing yet: the service keeps every session for 30 days. */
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

interface StaffOtpGrants {
  mobileOtpGrant: string
  emailOtpGrant?: string
}

/** The pages note skipped steps in the place of a grant. Such a note is not for the service. */
export const isOtpGrant = (text: string | undefined) => /^[0-9a-f]{64}$/i.test(text ?? '')
const sentGrant = (text: string | undefined) => (isOtpGrant(text) ? text : undefined)

const post = <Answer>(path: string, body: object) => askOpenly<Answer>(`/api/v1/auth/staff/${path}`, body)
const identity = ({ instituteId, identifier }: StaffIdentity) => ({ institute_id: instituteId, identifier })

type InstituteAnswer = StaffLoginInstitute & { logo_url?: string | null }

/** Asked for as soon as somebody heads for the sign-in page, which then finds the answer under way. */
export const listStaffLoginInstitutes = (): Promise<StaffLoginInstitute[]> =>
  cachedAdminFetch('staff-login:institutes', async () => {
    const institutes = await askOpenly<InstituteAnswer[]>('/api/v1/auth/staff/institutes')
    return institutes.map(({ logo_url: logoUrl, ...institute }) => ({
      ...institute,
      logoUrl: institute.logoUrl ?? logoUrl ?? null,
    }))
  })

export const resolveStaffLoginMode = (staff: StaffIdentity) => post<StaffLoginMode>('login-mode', identity(staff))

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
  return toLoginResult(await post<TokenAnswer>('password-login', { ...identity(login), password, pin }))
}

export async function verifyStaffLogin(login: StaffFirstLogin): Promise<StaffLoginResult> {
  const answer = await post<TokenAnswer>('verify-login', {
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

// A one-time code is asked for and checked in the same way before a first sign-in and before either recovery.

type OtpRequest = StaffIdentity & { channel: OtpChannel }

const codeRequest = (prefix: string) => (request: OtpRequest) =>
  post<StaffOtpDispatch>(`${prefix}request-otp`, { ...identity(request), channel: request.channel })
const codeCheck = (prefix: string) => (request: OtpRequest & { otp: string }) =>
  post<StaffOtpGrant>(`${prefix}verify-otp`, { ...identity(request), channel: request.channel, otp: request.otp })

export const requestStaffLoginOtp = codeRequest('')
export const verifyStaffChannelOtp = codeCheck('')
export const requestStaffPasswordResetOtp = codeRequest('forgot-password/')
export const verifyStaffPasswordResetOtp = codeCheck('forgot-password/')
export const requestStaffPinResetOtp = codeRequest('forgot-pin/')
export const verifyStaffPinResetOtp = codeCheck('forgot-pin/')

const grants = ({ mobileOtpGrant, emailOtpGrant }: StaffOtpGrants) => ({
  mobile_otp_grant: mobileOtpGrant,
  email_otp_grant: sentGrant(emailOtpGrant),
})

export const completeStaffPasswordReset = (reset: StaffIdentity & StaffOtpGrants & { newPassword: string }) =>
  post<unknown>('forgot-password/complete', { ...identity(reset), ...grants(reset), new_password: reset.newPassword })

export const completeStaffPinReset = (reset: StaffIdentity & StaffOtpGrants & { newPin: string }) =>
  post<unknown>('forgot-pin/complete', { ...identity(reset), ...grants(reset), new_pin: reset.newPin })
