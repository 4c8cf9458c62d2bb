import { createStore } from '../store.ts'
import type { InstituteRegistration } from './registration.ts'
import type { AuthUser } from './session.ts'

/**
 * Whether an applicant still has to enter the approved institute. Always false for a verified user, who may have
 * registered one institute and work in another.
 */
export function needsInstituteActivation(
  user: Pick<AuthUser, 'isVerified' | 'instituteId'> | null,
  registration: InstituteRegistration | null | undefined,
): boolean {
  if (!user || user.isVerified || registration?.status !== 'approved') return false
  return Boolean(registration.instituteId) && registration.instituteId !== user.instituteId
}

/** The signed-in user's registration, as far as it is known. */
export interface RegistrationSyncState {
  boundUserId: string | null
  /** The registration as last read. Null if the user has none, undefined if that is not known yet. */
  snapshot: InstituteRegistration | null | undefined
  syncError: string | null
  /** True once reading the registration of `boundUserId` has succeeded or failed. */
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

export function changeRegistrationSync(change: Partial<RegistrationSyncState>) {
  const state = store.get()
  const keys = Object.keys(change) as (keyof RegistrationSyncState)[]
  if (keys.some((key) => change[key] !== state[key])) store.set({ ...state, ...change })
}

export function bindRegistrationUser(userId: string) {
  if (store.get().boundUserId !== userId) store.set({ ...UNBOUND, boundUserId: userId })
}

export function setRegistrationSnapshot(registration: InstituteRegistration, userId = registration.applicantUserId) {
  changeRegistrationSync({ boundUserId: userId, snapshot: registration, syncError: null, loaded: true, syncing: false })
}

export const resetRegistrationSync = () => store.set(UNBOUND)
