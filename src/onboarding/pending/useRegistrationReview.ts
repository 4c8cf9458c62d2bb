import { useNavigate } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { setAppUnlocked } from '../../core/auth/appLock.ts'
import { type ActivationResult, activateApprovedRegistration } from '../../core/auth/identity.ts'
import { ensureRegistrationSync, syncRegistrationStatus } from '../../core/auth/registration.ts'
import { getRegistrationSyncState, subscribeRegistrationSync } from '../../core/auth/registrationState.ts'
import { patchAuthenticatedUser } from '../../core/auth/signedInUser.ts'
import { bindRegisteredInstituteTenant } from '../../core/tenant/registeredTenant.ts'
import { currentDate } from '../../core/timing/clock.ts'
import { registrationStatusView } from './registrationStatus.ts'

/** The applicant's registration as last loaded, and the actions of the page's buttons. */
export function useRegistrationReview() {
  const { user } = useAuth()
  const navigate = useNavigate()
  const { lastRead, checkedAt } = useLastRead()
  const [refreshing, setRefreshing] = useState(false)
  const [activationFailure, setActivationFailure] = useState<string | null>(null)
  const [entering, setEntering] = useState(false)
  const [resubmitted, setResubmitted] = useState(false)

  const view = registrationStatusView(lastRead)
  const approved = view.phase === 'approved' ? view.registration : null
  const userId = user?.id

  // Load the registration's status. The route guard does this only for applicants, but staff may open the page too.
  useEffect(() => {
    if (userId) void ensureRegistrationSync(userId)
  }, [userId])

  /** After activation, stores the approved institute as this device's tenant. */
  const settle = (result: ActivationResult) => {
    setActivationFailure(result.ok ? null : result.message)
    if (!result.ok) return
    patchAuthenticatedUser(result.user)
    const { instituteName, name, email, phone } = result.user
    bindRegisteredInstituteTenant({
      instituteId: result.activeInstituteId,
      instituteName,
      principalName: name,
      principalEmail: email,
      principalMobile: phone,
    })
  }
  const isInside = !!approved && user?.isVerified === true && user.instituteId === approved.instituteId
  const activate = async () => {
    if (!approved || isInside) return
    setEntering(true)
    settle(await activateApprovedRegistration(approved))
    setEntering(false)
  }
  const settleOnApproval = useEffectEvent(settle)
  // The user may have joined another institute since registering. Opening this page must not switch them away from it.
  const worksElsewhere = !!approved && user?.isVerified === true && !isInside
  useEffect(() => {
    if (approved && userId && !worksElsewhere) void activateApprovedRegistration(approved).then(settleOnApproval)
  }, [approved, userId, worksElsewhere])

  return {
    user,
    view,
    checkedAt,
    refreshing,
    resubmitted,
    /**
     * Why activating the approved registration failed. Null once the user is in the institute, because the route guard
     * may have activated the registration meanwhile.
     */
    activationFailure: isInside ? null : activationFailure,
    entering,
    activate,
    refresh: async () => {
      setResubmitted(false)
      setRefreshing(true)
      // Ignore the error, because `syncRegistrationStatus` has already stored its message for the page.
      await syncRegistrationStatus().catch(() => null)
      setRefreshing(false)
    },
    confirmResubmission: () => setResubmitted(true),
    enterDashboard: async () => {
      await activate()
      setAppUnlocked()
      await navigate({ to: '/', replace: true })
    },
  }
}

/** The last completed response. Ignores running requests, because the page polls every 30 seconds and would flicker. */
function useLastRead() {
  const state = useSyncExternalStore(subscribeRegistrationSync, getRegistrationSyncState)
  const [lastRead, setLastRead] = useState(state)
  if (!state.syncing && state !== lastRead) setLastRead(state)

  const [checkedAt, setCheckedAt] = useState<string | null>(null)
  useEffect(() => {
    let { syncing: reading } = getRegistrationSyncState()
    return subscribeRegistrationSync(({ syncing, loaded }) => {
      if (reading && !syncing && loaded) setCheckedAt(currentDate().toISOString())
      reading = syncing
    })
  }, [])

  return { lastRead, checkedAt }
}
