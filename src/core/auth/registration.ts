import { getAdminApiClient } from '../api/admin.ts'
import { UPLOAD_TIMEOUT_MS } from '../api/client.ts'
import { ApiClientError } from '../api/error.ts'
import type { IsoTime, Uuid } from '../api/wireTypes.ts'
import {
  bindRegistrationUser,
  changeRegistrationSync,
  getRegistrationSyncState,
  type RegistrationSyncState,
} from './registrationState.ts'

/** The institute's details from the registration form. Blank fields are left out. */
export interface InstituteRegistrationPayload {
  instituteName: string
  instituteCode?: string
  instituteType?: string
  educationBoard?: string
  schoolPhone?: string
  schoolEmail?: string
  website?: string
  country?: string
  state?: string
  district?: string
  city?: string
  area?: string
  street?: string
  landmark?: string
  pincode?: string
  address?: string
  principalName: string
  principalEmail: string
  principalMobile: string
  principalDesignation?: string
  username: string
  adminCountry?: string
  adminState?: string
  adminDistrict?: string
  adminCity?: string
  adminPincode?: string
  adminAddress?: string
  /** The institute's logo, as a data URL. */
  logoPreview?: string
}

export interface InstituteRegistration {
  id: Uuid
  applicantUserId: Uuid
  status: 'pending' | 'approved' | 'rejected'
  /** Set when the registration is approved. */
  instituteId: Uuid | null
  applicantName: string
  phone: string | null
  createdAt: IsoTime
  reviewedAt: IsoTime | null
  rejectionReason: string | null
  payload: InstituteRegistrationPayload
}

interface RegistrationInput {
  applicantName: string
  email: string
  password: string
  phone?: string | null
  pin?: string
  payload: InstituteRegistrationPayload
}

/** Registers an institute and creates the applicant's account, which can sign in as soon as this resolves. */
export async function submitRegistration(input: RegistrationInput, client = getAdminApiClient()) {
  return client.post<InstituteRegistration>(
    '/api/v1/registrations',
    {
      applicant_name: input.applicantName.trim(),
      email: input.email.trim().toLowerCase(),
      password: input.password,
      phone: input.phone?.trim() || null,
      pin: input.pin?.trim() || undefined,
      payload: input.payload,
    },
    { skipAuth: true, skipOfflineQueue: true, timeoutMs: UPLOAD_TIMEOUT_MS },
  )
}

interface RegistrationCorrection {
  applicantName?: string
  phone?: string | null
  payload: InstituteRegistrationPayload
}

export async function resubmitRegistration(correction: RegistrationCorrection, client = getAdminApiClient()) {
  const body = {
    applicant_name: correction.applicantName?.trim() || undefined,
    phone: correction.phone?.trim() || null,
    payload: correction.payload,
  }
  const path = '/api/v1/registrations/me/resubmit'
  return client.post<InstituteRegistration>(path, body, { record: path, timeoutMs: UPLOAD_TIMEOUT_MS })
}

const registrationErrorText = (error: unknown) =>
  (error instanceof Error && error.message) || 'Unable to load registration status.'

let reading: { userId: string; answer: Promise<InstituteRegistration | null> } | null = null

/**
 * Reads the registration of the signed-in user. After a failure, the last known registration is kept, and the error is
 * thrown.
 */
export async function syncRegistrationStatus(): Promise<InstituteRegistration | null> {
  const userId = getRegistrationSyncState().boundUserId
  if (!userId) throw new Error('Registration sync requires a bound user id.')
  const answer = readRegistration(userId)
  reading = { userId, answer }
  return answer
}

async function readRegistration(userId: string): Promise<InstituteRegistration | null> {
  // Ignore an answer that arrives after another user has signed in, because it is not about that user's registration.
  const settle = (change: Partial<RegistrationSyncState>) => {
    if (getRegistrationSyncState().boundUserId === userId)
      changeRegistrationSync({ ...change, loaded: true, syncing: false })
  }

  changeRegistrationSync({ syncing: true, syncError: null })
  try {
    const answer = await getAdminApiClient().get<InstituteRegistration>('/api/v1/registrations/me')
    const registration = answer.applicantUserId === userId ? answer : null
    settle({ snapshot: registration })
    return registration
  } catch (error) {
    if (error instanceof ApiClientError && error.status === 404) {
      settle({ snapshot: null })
      return null
    }
    settle({ syncError: registrationErrorText(error) })
    throw error
  }
}

/**
 * The user's registration, read if it is not known yet. Null when it cannot be read, because users must be able to sign
 * in even if the service cannot return registrations.
 */
export async function ensureRegistrationSync(userId: string): Promise<InstituteRegistration | null> {
  bindRegistrationUser(userId)
  const { snapshot, syncing } = getRegistrationSyncState()
  if (snapshot !== undefined) return snapshot
  const running = syncing && reading?.userId === userId ? reading.answer : syncRegistrationStatus()
  return running.catch(() => null)
}
