import { useLocation } from '@tanstack/react-router'
import { useEffect, useState, useSyncExternalStore } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { visitorRedirect } from '../core/auth/paths.ts'
import { scheduleIdleTask } from '../core/timing/idleTask.ts'
import { lazyPage } from '../shell/loading/lazyPage.tsx'
import { toasts } from '../shell/toast/toasts.ts'
import { RouteGate } from './RouteGate.tsx'
import { HomePage, loadSignedInParts } from './signedInParts.ts'
import { visitorPages } from './visitorPages.ts'
import { WaitingScreen } from './WaitingScreen.tsx'

/** Shows the public pages while no user is signed in, or while the session is still being restored. */
export function VisitorGuard() {
  const { isLoading, error } = useAuth()
  const path = useLocation({ select: (location) => location.pathname })
  const target = isLoading ? null : visitorRedirect(path)

  // When the session ends, tell the user why they are redirected, and what became of a change that was under way.
  const [notice, setNotice] = useState<{ text: string | null } | null>(null)
  const reason = target && error
  const hasNews = useSyncExternalStore(toasts.subscribe, toasts.get).length > 0
  useEffect(() => {
    if (!reason && !hasNews) return
    // Ignore a failed load. It is unlikely, because a browser that had a session has already loaded this file.
    Promise.resolve(SessionEndNotice.preload()).then(
      () => setNotice((shown) => ({ text: reason ?? shown?.text ?? null })),
      () => {},
    )
  }, [reason, hasNews])

  const nextParts = NEXT_PARTS[path]
  useEffect(() => {
    if (!nextParts) return
    return scheduleIdleTask(() => {
      // A part that fails to load is loaded again when it is needed, and reports the failure then.
      Promise.all(nextParts()).catch(() => {})
    })
  }, [nextParts])

  return (
    <>
      <RouteGate path={path} target={target}>
        {isLoading && <WaitingScreen />}
      </RouteGate>
      {notice && <SessionEndNotice {...notice} />}
    </>
  )
}

export const SessionEndNotice = lazyPage<{ text: string | null }>(() => import('./SessionEndNotice.tsx'))

const hostedClient = () =>
  import('../core/auth/hostedSession.ts').then(({ getSupabaseBrowserClient }) => getSupabaseBrowserClient())

/** Functions that load the code that visitors will probably need next, by the path of their current page. */
const NEXT_PARTS: Partial<Record<string, () => unknown[]>> = {
  '/welcome': () => [visitorPages.login.preload(), visitorPages.signup.preload()],
  '/login': () => [hostedClient(), loadSignedInParts(), HomePage.preload()],
}
