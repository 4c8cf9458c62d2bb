import { PENDING_PATH } from './paths.ts'
import { getRegistrationSyncState, needsInstituteActivation } from './registrationState.ts'
import type { AuthUser } from './session.ts'

/** Whether a registration under review keeps the signed-in user out of the application. */
export type RegistrationGate =
  | { kind: 'allow' }
  | { kind: 'loading' }
  | { kind: 'pending' }
  | { kind: 'rejected' }
  | { kind: 'error'; errorMessage: string }

export function getRegistrationGate(user: AuthUser | null): RegistrationGate {
  if (!user?.email) return { kind: 'allow' }
  const { boundUserId, snapshot, syncError, loaded, syncing } = getRegistrationSyncState()
  if (boundUserId && boundUserId !== user.id) return { kind: 'loading' }
  // Staff do not wait for the registration, because it does not concern them.
  if (!loaded || syncing || snapshot === undefined) return { kind: user.isVerified ? 'allow' : 'loading' }
  if (syncError && !snapshot) return { kind: 'error', errorMessage: syncError }
  if (snapshot?.status === 'pending' || snapshot?.status === 'rejected') return { kind: snapshot.status }
  return { kind: needsInstituteActivation(user, snapshot) ? 'loading' : 'allow' }
}

export const routeForRegistrationStatus = (kind: RegistrationGate['kind']) =>
  kind === 'pending' || kind === 'rejected' || kind === 'error' ? PENDING_PATH : undefined

const REGISTRATIONS_KEY = 'tavrin.platform.instituteRegistrations.v1'
const REGISTRATIONS_CHANGED_EVENT = 'tavrin-institute-registrations-changed'
const REEVALUATION_MS = 2000

/**
 * Calls back whenever the gate may have changed, also through another application that stores registrations on this
 * device.
 */
export function subscribeInstituteRegistrations(callback: () => void): () => void {
  const onStorage = ({ key }: StorageEvent) => {
    if (key === REGISTRATIONS_KEY) callback()
  }
  const timer = setInterval(() => {
    if (document.visibilityState === 'visible') callback()
  }, REEVALUATION_MS)
  window.addEventListener('storage', onStorage)
  window.addEventListener(REGISTRATIONS_CHANGED_EVENT, callback)
  window.addEventListener('focus', callback)
  document.addEventListener('visibilitychange', callback)
  return () => {
    clearInterval(timer)
    window.removeEventListener('storage', onStorage)
    window.removeEventListener(REGISTRATIONS_CHANGED_EVENT, callback)
    window.removeEventListener('focus', callback)
    document.removeEventListener('visibilitychange', callback)
  }
}
