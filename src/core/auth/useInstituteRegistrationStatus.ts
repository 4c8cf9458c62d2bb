import { useEffect, useEffectEvent, useSyncExternalStore } from 'react'
import { type ActivationResult, activateApprovedRegistration } from './identity.ts'
import { ensureRegistrationSync, syncRegistrationStatus } from './registration.ts'
import { getRegistrationSyncState, needsInstituteActivation, subscribeRegistrationSync } from './registrationState.ts'
import type { AuthUser } from './session.ts'

const REGISTRATION_STATUS_POLL_MS = 30_000

interface ActivationCallbacks {
  onActivated?: (user: AuthUser) => void
  onActivationFailed?: (message: string) => void
}

/** Follows the user's registration until it is decided, and enters the institute once it is approved. */
export function useInstituteRegistrationStatus(user: AuthUser | null, callbacks: ActivationCallbacks = {}) {
  const state = useSyncExternalStore(subscribeRegistrationSync, getRegistrationSyncState)
  const { loaded, syncing, snapshot } = state
  const userId = user?.id
  const mustEnter = loaded && needsInstituteActivation(user, snapshot)
  // Keep polling after a failed read or activation too, otherwise the page would wait for ever.
  const isWaiting = snapshot?.status === 'pending' || mustEnter || (loaded && snapshot === undefined)

  useEffect(() => {
    if (userId) void ensureRegistrationSync(userId)
  }, [userId])

  useEffect(() => {
    if (!userId || !isWaiting) return
    readStatus()
    const timer = setInterval(readStatus, REGISTRATION_STATUS_POLL_MS)
    const unsubscribe = onPageVisible(readStatus)
    return () => {
      clearInterval(timer)
      unsubscribe()
    }
  }, [userId, isWaiting])

  const report = useEffectEvent((result: ActivationResult) => {
    if (result.ok) callbacks.onActivated?.(result.user)
    else callbacks.onActivationFailed?.(result.message)
  })
  const approved = mustEnter && !syncing ? snapshot : null
  useEffect(() => {
    if (approved) void activateApprovedRegistration(approved).then(report)
  }, [approved])

  return state
}

function readStatus() {
  // The route guard and the status page both poll the registration. One request serves both.
  if (getRegistrationSyncState().syncing) return
  syncRegistrationStatus().catch(() => {
    // Ignore the error, because `syncRegistrationStatus` has already stored its message for the page.
  })
}

function onPageVisible(callback: () => void) {
  const listener = () => {
    if (document.visibilityState === 'visible') callback()
  }
  document.addEventListener('visibilitychange', listener)
  return () => document.removeEventListener('visibilitychange', listener)
}
