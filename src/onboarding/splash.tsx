/*
 * Shows the start screen while the session is being determined, then replaces it with the home
 * page or the welcome page. Two independent conditions have to be met: a timer has moved the phase
 * to 'exiting', and authentication is no longer loading. Whichever comes last starts the final
 * short delay before navigation. The phase also selects the CSS class that styles the screen.
 */
import { useNavigate } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { TavrinAdminLogo } from '../shell/brand/TavrinAdminLogo.tsx'
import './splash.css'

/**
 * The exit phase starts at 2600 - 400 = 2200 ms and navigation follows 300 ms later, so the screen
 * is left after about 2500 ms at the earliest. If the session is known only at 5000 ms, it is left
 * at about 5300 ms.
 */
const TOTAL_MS = 2600
const LOADED_MS = 400
const EXIT_MS = 400
const LEAVE_AFTER_MS = 300

type SplashPhase = 'entering' | 'loaded' | 'exiting'

/** A short branded start. Leaves when the animation is over and it is known whether the user is signed in. */
function SplashScreen() {
  const { isLoading, isAuthenticated } = useAuth()
  const navigate = useNavigate()
  const [phase, setPhase] = useState<SplashPhase>('entering')

  // Runs once per mount. The cleanup stops both timers, so none sets the phase after the screen is
  // gone.
  useEffect(() => {
    const loaded = setTimeout(() => setPhase('loaded'), LOADED_MS)
    const exiting = setTimeout(() => setPhase('exiting'), TOTAL_MS - EXIT_MS)
    return () => {
      clearTimeout(loaded)
      clearTimeout(exiting)
    }
  }, [])

  // A change of `isAuthenticated` during the delay cancels the pending timer and starts a new one,
  // so the target always matches the latest state. Because the entry is replaced, Back does not
  // return to the splash.
  useEffect(() => {
    if (isLoading || phase !== 'exiting') return
    const leave = () => void navigate({ to: isAuthenticated ? '/' : '/welcome', replace: true })
    const timer = setTimeout(leave, LEAVE_AFTER_MS)
    return () => clearTimeout(timer)
  }, [isLoading, isAuthenticated, phase, navigate])

  return (
    <main className={`tv-splash tv-splash--${phase}`} aria-label="Loading Tavrin Admin">
      <div className="tv-splash__block">
        <div className="tv-splash__card">
          <TavrinAdminLogo size="hero" className="tv-splash__logo" />
        </div>
        <p className="tv-splash__tagline">Every school day in order</p>
        <div className="tv-splash__progress" aria-hidden="true" />
        <div className="tv-splash__dots" aria-hidden="true">
          <span />
          <span />
          <span />
        </div>
      </div>
      <p className="tv-splash__version">v2.0.0 · Session 2025–26</p>
    </main>
  )
}

export { SplashScreen as component }
