import { requestWithoutSignIn } from '../api/openClient.ts'
import type { Uuid } from '../api/wireTypes.ts'
import { cachedAdminFetch } from '../query/memoryCache.ts'

type OtpChannel = 'mobile' | 'email'

export interface StaffLoginInstitute {
  id: Uuid
  name: string
  code: string
  kind: string
  logoUrl: string | null
}

interface StaffLoginMode {
  displayName: string
  /** True at the user's first sign-in, which asks for a one-time code before the password. */
  requiresOtp: boolean
}

export interface StaffOtpDispatch {
  /** Where the code was sent, with most characters hidden: "••••••3210". */
  maskedDestination: string
  /** The code itself. Only development services send it. */
  devOtp?: string
}

/** Proof that a one-time code was right: 64 hexadecimal digits. */
interface StaffOtpGrant {
  grant: string
}

export interface StaffIdentity {
  instituteId: Uuid
  /** E-mail address, mobile number or login name. */
  identifier: string
}

export const postForStaff = <Answer>(path: string, body: object) =>
  requestWithoutSignIn<Answer>(`/api/v1/auth/staff/${path}`, body)
export const identity = ({ instituteId, identifier }: StaffIdentity) => ({ institute_id: instituteId, identifier })

type InstituteAnswer = StaffLoginInstitute & { logo_url?: string | null }

/**
 * Loads the institutes for the sign-in page. Called as soon as the user is about to open that page, so that it gets the
 * list sooner.
 */
export const listStaffLoginInstitutes = (): Promise<StaffLoginInstitute[]> =>
  cachedAdminFetch('staff-login:institutes', async () => {
    const institutes = await requestWithoutSignIn<InstituteAnswer[]>('/api/v1/auth/staff/institutes')
    return institutes.map(({ logo_url: logoUrl, ...institute }) => ({
      ...institute,
      logoUrl: institute.logoUrl ?? logoUrl ?? null,
    }))
  })

export const resolveStaffLoginMode = (staff: StaffIdentity) =>
  postForStaff<StaffLoginMode>('login-mode', identity(staff))

// One-time codes work the same way for a first sign-in and for a forgotten password or PIN.

type OtpRequest = StaffIdentity & { channel: OtpChannel }

export const codeRequest = (prefix: string) => (request: OtpRequest) =>
  postForStaff<StaffOtpDispatch>(`${prefix}request-otp`, { ...identity(request), channel: request.channel })
export const codeCheck = (prefix: string) => (request: OtpRequest & { otp: string }) =>
  postForStaff<StaffOtpGrant>(`${prefix}verify-otp`, {
    ...identity(request),
    channel: request.channel,
    otp: request.otp,
  })

export const requestStaffLoginOtp = codeRequest('')
export const verifyStaffChannelOtp = codeCheck('')
