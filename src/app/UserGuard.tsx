import { Link, useLocation } from '@tanstack/react-router'
import { Suspense, useEffect, useReducer, useSyncExternalStore } from 'react'
import { useAwaitsPermissions, useRoutePermission } from '../core/access/permissions.ts'
import { currentApiAccess } from '../core/access/readPermissions.ts'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { setAppUnlocked } from '../core/auth/appLock.ts'
import { getLandingPage } from '../core/auth/landingPage.ts'
import {
  getRegistrationGate,
  type RegistrationGate,
  subscribeInstituteRegistrations,
} from '../core/auth/registrationGate.ts'
import { getRegistrationSyncState, subscribeRegistrationSync } from '../core/auth/registrationState.ts'
import { isRouteModuleEnabled, moduleOfPath, useEnabledModules } from '../core/pages/moduleCatalog.ts'
import { scheduleIdleTask } from '../core/timing/idleTask.ts'
import { Spinner } from '../shell/kit/Spinner.tsx'
import { useToast } from '../shell/toast/useToast.ts'
import { RouteGate } from './RouteGate.tsx'
import { AdminChrome } from './signedInParts.ts'
import { closedPageReason, userRedirect } from './userRedirect.ts'
import { visitorPages } from './visitorPages.ts'
import { WaitingScreen } from './WaitingScreen.tsx'

/** Shows a signed-in user only the pages that the registration and the role allow. */
export function UserGuard() {
  const { user } = useAuth()
  const path = useLocation({ select: (location) => location.pathname })
  const [, reevaluate] = useReducer((count: number) => count + 1, 0)
  useEffect(() => subscribeInstituteRegistrations(reevaluate), [])
  useSyncExternalStore(subscribeRegistrationSync, getRegistrationSyncState)
  const isUndecided = useAwaitsPermissions(user, path)
  const forbidden = useRoutePermission(user, path) === 'none' && !isUndecided
  const instituteId = user?.instituteId
  useEffect(() => {
    // Offline, nothing else asks for the permissions. Without an answer, those of the last visit decide.
    if (isUndecided && instituteId) void currentApiAccess(instituteId)
  }, [isUndecided, instituteId])

  const gate = getRegistrationGate(user)
  const target = userRedirect({ path, gate, forbidden, landingPage: getLandingPage() })

  const toast = useToast()
  const moduleEnabled = isRouteModuleEnabled(path, useEnabledModules())
  const maySwitchOn = useRoutePermission(user, '/modules') === 'full'
  const refusal = gate.kind === 'allow' ? closedPageReason({ path, forbidden, moduleEnabled, maySwitchOn }) : null
  const switchId = maySwitchOn && !forbidden ? moduleOfPath(path)?.id : undefined
  useEffect(() => {
    if (refusal)
      toast(refusal, 'info', switchId ? { label: 'Switch it on', to: '/modules', hash: switchId } : undefined)
  }, [refusal, switchId, toast])
  useEffect(() => setAppUnlocked(), [])
  useEffect(() => scheduleIdleTask(loadSignedOutPage), [])

  return (
    <RouteGate path={path} target={target}>
      {gate.kind === 'allow' ? signedInPages : <RegistrationScreen gate={gate} />}
    </RouteGate>
  )
}

// A constant element, because the guard re-renders every two seconds and the pages must not.
const signedInPages = (
  <Suspense fallback={<WaitingScreen />}>
    <AdminChrome />
  </Suspense>
)

/** Loads the welcome page early, so that the user can also sign out offline. */
function loadSignedOutPage() {
  Promise.resolve(visitorPages.welcome.preload()).catch(() => {
    // The page loads again when it is opened, and reports the failure then.
  })
}

const REGISTRATION_HEADINGS = {
  pending: 'Institute Registration Under Review',
  rejected: 'Registration was declined',
  error: 'Registration status unavailable',
}

function RegistrationScreen({ gate }: { gate: Exclude<RegistrationGate, { kind: 'allow' }> }) {
  if (gate.kind === 'loading') return <WaitingScreen label="Loading institute registration status…" />
  return (
    <div className="tv-guard" role="status">
      <Spinner />
      <h1 className="tv-guard__title">{REGISTRATION_HEADINGS[gate.kind]}</h1>
      <p className="tv-guard__text">
        {gate.kind === 'error'
          ? gate.errorMessage || 'Could not load registration status.'
          : 'Dashboard stays locked until your institute is approved. You can check status on the pending page.'}
      </p>
      <Link to="/pending-verification">Open status page</Link>
    </div>
  )
}
