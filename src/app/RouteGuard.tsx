import { Link, Outlet, useLocation, useMatches, useNavigate } from '@tanstack/react-router'
import { Suspense, useEffect, useLayoutEffect, useReducer, useSyncExternalStore } from 'react'
import { useRoutePermission } from '../core/access/permissions.ts'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { setAppUnlocked } from '../core/auth/appLock.ts'
import { getLandingPage } from '../core/auth/landingPage.ts'
import {
  getRegistrationGate,
  type RegistrationGate,
  subscribeInstituteRegistrations,
} from '../core/auth/registrationGate.ts'
import { getRegistrationSyncState, subscribeRegistrationSync } from '../core/auth/registrationState.ts'
import { scheduleIdleTask } from '../core/idleTask.ts'
import { pageLabelFor } from '../core/pageLabels.ts'
import { Spinner } from '../shell/kit/Spinner.tsx'
import { useToast } from '../shell/toast/useToast.ts'
import { guardRedirect, isPublicPath } from './guard.ts'
import { ProgressLine } from './ProgressLine.tsx'
import { AdminChrome, HomePage, loadSignedInParts } from './signedInParts.ts'
import { visitorPages } from './visitorPages.ts'
import { WaitingScreen } from './WaitingScreen.tsx'

/** The gate between the router and the signed-in application. */
export function RouteGuard() {
  const { user, isAuthenticated, isLoading, error } = useAuth()
  const path = useLocation({ select: (location) => location.pathname })
  // While the next page loads, the outlet still draws the last one, which must keep the frame that it needs.
  const pathOnScreen = useMatches({ select: (matches) => matches.at(-1)?.pathname }) ?? path
  const navigate = useNavigate()
  const [, reevaluate] = useReducer((count: number) => count + 1, 0)
  useEffect(() => subscribeInstituteRegistrations(reevaluate), [])
  useSyncExternalStore(subscribeRegistrationSync, getRegistrationSyncState)
  const forbidden = useRoutePermission(user, path) === 'none'

  const gate = getRegistrationGate(isAuthenticated ? user : null)
  const auth = isLoading ? 'pending' : isAuthenticated ? 'signed-in' : 'signed-out'
  const target = guardRedirect({ path, auth, gate, forbidden, landingPage: getLandingPage() })

  // Before the paint: no frame of a page that the visitor may not see.
  useLayoutEffect(() => {
    if (target) void navigate({ href: target, replace: true })
  }, [path, target, navigate])
  // Nobody is led away without a word: neither when the session ends, nor from a colleague's link.
  const toast = useToast()
  const refusal = auth === 'signed-out' ? error : forbidden && `${pageLabelFor(path)} is not open to your role.`
  const reason = target && !isPublicPath(path) && refusal
  useEffect(() => {
    if (reason) toast(reason, 'info')
  }, [reason, toast])
  useEffect(() => {
    if (isAuthenticated) setAppUnlocked()
  }, [isAuthenticated])
  const nextParts = auth === 'signed-in' ? signedOutPage : NEXT_PARTS[path]
  useEffect(() => {
    if (!nextParts) return
    return scheduleIdleTask(() => {
      // What cannot be fetched now is fetched, or reported, once it is needed.
      Promise.all(nextParts()).catch(() => {})
    })
  }, [nextParts])

  if (isPublicPath(pathOnScreen)) {
    return (
      <>
        <ProgressLine />
        <Outlet />
      </>
    )
  }
  if (auth === 'pending') return <WaitingScreen />
  if (auth === 'signed-out') return null
  if (gate.kind !== 'allow') return <RegistrationScreen gate={gate} />
  return signedInPages
}

// One element for good: the guard looks again every two seconds, which must not draw all pages anew.
const signedInPages = (
  <Suspense fallback={<WaitingScreen />}>
    <AdminChrome />
  </Suspense>
)

const hostedClient = () =>
  import('../core/auth/hostedSession.ts').then(({ getSupabaseBrowserClient }) => getSupabaseBrowserClient())

/** Signing out works without network, too. */
const signedOutPage = () => [visitorPages.welcome.preload()]

/** What visitors need next, by the page that they are on. */
const NEXT_PARTS: Partial<Record<string, () => unknown[]>> = {
  '/welcome': () => [visitorPages.login.preload(), visitorPages.signup.preload()],
  '/login': () => [hostedClient(), loadSignedInParts(), HomePage.preload()],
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
