import { useLocation } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { visitorRedirect } from '../core/auth/paths.ts'
import { scheduleIdleTask } from '../core/idleTask.ts'
import { lazyPage } from '../shell/lazyPage.tsx'
import { RouteGate } from './RouteGate.tsx'
import { HomePage, loadSignedInParts } from './signedInParts.ts'
import { visitorPages } from './visitorPages.ts'
import { WaitingScreen } from './WaitingScreen.tsx'

/** For whoever is not signed in, or not yet. */
export function VisitorGuard() {
  const { isLoading, error } = useAuth()
  const path = useLocation({ select: (location) => location.pathname })
  const target = isLoading ? null : visitorRedirect(path)

  // Nobody is led away without a word when the session ends.
  const [notice, setNotice] = useState<string | null>(null)
  const reason = target && error
  useEffect(() => {
    if (!reason) return
    // Whoever had a session has this file already.
    Promise.resolve(SessionEndNotice.preload()).then(
      () => setNotice(reason),
      () => {},
    )
  }, [reason])

  const nextParts = NEXT_PARTS[path]
  useEffect(() => {
    if (!nextParts) return
    return scheduleIdleTask(() => {
      // What cannot be fetched now is fetched, or reported, once it is needed.
      Promise.all(nextParts()).catch(() => {})
    })
  }, [nextParts])

  return (
    <>
      <RouteGate path={path} target={target}>
        {isLoading && <WaitingScreen />}
      </RouteGate>
      {notice && <SessionEndNotice text={notice} />}
    </>
  )
}

const SessionEndNotice = lazyPage<{ text: string }>(() => import('./SessionEndNotice.tsx'))

const hostedClient = () =>
  import('../core/auth/hostedSession.ts').then(({ getSupabaseBrowserClient }) => getSupabaseBrowserClient())

/** What visitors need next, by the page that they are on. */
const NEXT_PARTS: Partial<Record<string, () => unknown[]>> = {
  '/welcome': () => [visitorPages.login.preload(), visitorPages.signup.preload()],
  '/login': () => [hostedClient(), loadSignedInParts(), HomePage.preload()],
}
