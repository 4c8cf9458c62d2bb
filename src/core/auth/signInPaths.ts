import type { AuthError } from '@supabase/auth-js'
import { compareClock } from '../timing/clock.ts'
import { getSupabaseBrowserClient, resetAccessTokenCache, signOutHostedSession } from './hostedSession.ts'
import { hydrateAdminIdentity, type IdentityResult } from './identity.ts'
import { type InstituteRegistrationPayload, submitRegistration } from './registration.ts'
import { resetRegistrationSync, setRegistrationSnapshot } from './registrationState.ts'
import {
  type StaffFirstLogin,
  type StaffLoginResult,
  type StaffPasswordLogin,
  verifyStaffLogin,
  verifyStaffPasswordLogin,
} from './staffSecrets.ts'
import { hasStoredRefreshToken } from './storedSession.ts'

export interface SignUpForm {
  fullName: string
  email: string
  password: string
  phone?: string
  securityPin?: string
  registrationPayload: InstituteRegistrationPayload
}

type Hydration = Parameters<typeof hydrateAdminIdentity>

/** Signs in an applicant. Staff also need a PIN, so they sign in through `signInStaffWithPassword`. */
export async function signInWithEmail(
  email: string,
  password: string,
  options: Hydration[2] = { admits: 'applicants' },
): Promise<IdentityResult> {
  const address = email.trim().toLowerCase()
  if (!address.includes('@')) throw new Error('API sign-in requires an email address (not mobile).')
  const hosted = await getSupabaseBrowserClient()
  const { data, error } = await hosted.signInWithPassword({ email: address, password })
  const accessToken = data.session?.access_token
  if (error || !accessToken) throw new Error(refusalText(error))
  return hydrateNewSession(accessToken, undefined, options)
}

function refusalText(error: AuthError | null): string {
  if (error?.code === 'invalid_credentials') return 'Incorrect email or password.'
  if (error?.status === 429) return 'Too many attempts. Wait a few minutes and try again.'
  return outageText(error) ?? (error?.message || 'Sign-in failed. Check your email and password.')
}

/** The message for an outage of the sign-in service. The sign-in library's own message would be "{}". */
const outageText = (error: AuthError | null) =>
  error?.name === 'AuthRetryableFetchError'
    ? 'The sign-in service did not answer. Check your connection and try again.'
    : undefined

export async function signInStaffWithPassword(login: StaffPasswordLogin): Promise<IdentityResult> {
  return openStaffSession(() => verifyStaffPasswordLogin(login), login.instituteId)
}

export async function signInStaffWithOtp(login: StaffFirstLogin): Promise<IdentityResult> {
  if (!login.password) throw new Error('Enter your password after OTP verification.')
  return openStaffSession(() => verifyStaffLogin(login), login.instituteId)
}

async function openStaffSession(verify: () => Promise<StaffLoginResult>, instituteId: string) {
  // Load the client first: a successful check may use up the one-time code, and loading could still fail.
  const hosted = await getSupabaseBrowserClient()
  const askedAt = Date.now()
  const { accessToken, refreshToken } = await verify()
  const { error } = await hosted.setSession({ access_token: accessToken, refresh_token: refreshToken })
  if (error) throw new Error(outageText(error) ?? (error.message || 'Unable to establish staff session.'))
  compareClock(issueTime(accessToken), askedAt)
  return hydrateNewSession(accessToken, instituteId)
}

/** When the service issued an access token, which is a JSON Web Token. */
function issueTime(accessToken: string): number {
  const claims = accessToken.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/')
  const { iat } = JSON.parse(atob(claims)) as { iat: number }
  return iat * 1000
}

const NOT_KEPT = 'This browser could not keep you signed in. Allow it to save data for this site and try again.'

/**
 * Loads the user of a new session, and ends the session if that fails. Otherwise a reload would sign in the next person
 * at this device.
 */
async function hydrateNewSession(...hydration: Hydration): Promise<IdentityResult> {
  resetAccessTokenCache()
  if (!hasStoredRefreshToken()) throw new Error(NOT_KEPT)
  try {
    return await hydrateAdminIdentity(...hydration)
  } catch (error) {
    await signOutHostedSession()
    throw error
  }
}

/** Registers an institute and signs in its applicant, who then waits for the review. */
export async function signUpApplicant(form: SignUpForm): Promise<IdentityResult> {
  const { fullName, email, password, phone, securityPin, registrationPayload: payload } = form
  if (!payload.instituteName.trim()) throw new Error('Institute details are required for registration.')
  try {
    setRegistrationSnapshot(
      await submitRegistration({ applicantName: fullName, email, password, phone, pin: securityPin, payload }),
    )
    return await signInWithEmail(email, password, { admits: 'both' })
  } catch (error) {
    resetRegistrationSync()
    throw error
  }
}
