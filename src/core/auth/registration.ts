import { getAdminApiClient } from '../api/admin.ts'
import { UPLOAD_TIMEOUT_MS } from '../api/client.ts'
import { ApiClientError } from '../api/error.ts'
import type { IsoTime, Uuid } from '../api/wireTypes.ts'
import { createStore } from '../store.ts'
import type { AuthUser } from './session.ts'

/** The institute as its applicant describes it. Blank fields are left out. */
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
  /** Image as a data URL. */
  logoPreview?: string
}

export interface InstituteRegistration {
  id: Uuid
  applicantUserId: Uuid
  status: 'pending' | 'approved' | 'rejected'
  /** Set by the approval. */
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

/** The new account can sign in as soon as this has answered. */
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

export async function fetchMyRegistration(client = getAdminApiClient()) {
  return client.get<InstituteRegistration>('/api/v1/registrations/me')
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
  return client.post<InstituteRegistration>('/api/v1/registrations/me/resubmit', body, { timeoutMs: UPLOAD_TIMEOUT_MS })
}

/** Only for applicants: whoever registered an institute may work in another one later. */
export function needsInstituteActivation(
  user: Pick<AuthUser, 'isVerified' | 'instituteId'> | null,
  registration: InstituteRegistration | null | undefined,
): boolean {
  if (!user || user.isVerified || registration?.status !== 'approved') return false
  return registration.instituteId !== null && registration.instituteId !== user.instituteId
}

/** What is known of the signed-in user's registration. */
export interface RegistrationSyncState {
  boundUserId: string | null
  /** Null: the user has none. Undefined: not known yet. */
  snapshot: InstituteRegistration | null | undefined
  syncError: string | null
  /** A read has ended, well or badly, since the user was bound. */
  loaded: boolean
  syncing: boolean
}

const UNBOUND: RegistrationSyncState = {
  boundUserId: null,
  snapshot: undefined,
  syncError: null,
  loaded: false,
  syncing: false,
}

const store = createStore(UNBOUND)

export const getRegistrationSyncState = store.get
export const subscribeRegistrationSync = store.subscribe

function update(change: Partial<RegistrationSyncState>) {
  const state = store.get()
  const keys = Object.keys(change) as (keyof RegistrationSyncState)[]
  if (keys.some((key) => change[key] !== state[key])) store.set({ ...state, ...change })
}

export function bindRegistrationUser(userId: string) {
  if (store.get().boundUserId !== userId) store.set({ ...UNBOUND, boundUserId: userId })
}

export function setRegistrationSnapshot(registration: InstituteRegistration, userId = registration.applicantUserId) {
  update({ boundUserId: userId, snapshot: registration, syncError: null, loaded: true, syncing: false })
}

export const resetRegistrationSync = () => store.set(UNBOUND)

export const registrationErrorText = (error: unknown) =>
  (error instanceof Error && error.message) || 'Unable to load registration status.'

let reading: { userId: string; answer: Promise<InstituteRegistration | null> } | null = null

/** Reads the registration of the bound user. A failure keeps what was known before, and is thrown. */
export async function syncRegistrationStatus(): Promise<InstituteRegistration | null> {
  const userId = store.get().boundUserId
  if (!userId) throw new Error('Registration sync requires a bound user id.')
  const answer = readRegistration(userId)
  reading = { userId, answer }
  return answer
}

async function readRegistration(userId: string): Promise<InstituteRegistration | null> {
  // An answer that arrives after a change of user says nothing about the new one.
  const settle = (change: Partial<RegistrationSyncState>) => {
    if (store.get().boundUserId === userId) update({ ...change, loaded: true, syncing: false })
  }

  update({ syncing: true, syncError: null })
  try {
    const answer = await fetchMyRegistration()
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
 * The user's registration, read when it is not known yet. Null when it cannot be read: signing in must not fail because
 * registrations are down.
 */
export async function ensureRegistrationSync(userId: string): Promise<InstituteRegistration | null> {
  bindRegistrationUser(userId)
  const { snapshot, syncing } = store.get()
  if (snapshot !== undefined) return snapshot
  const running = syncing && reading?.userId === userId ? reading.answer : syncRegistrationStatus()
  return running.catch(() => null)
}
