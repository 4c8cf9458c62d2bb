import { useRouter } from '@tanstack/react-router'
import { type ReactNode, useEffect, useState } from 'react'
import { Button } from '../kit/Button.tsx'
import { PageSkeleton } from '../kit/PageSkeleton.tsx'
import { isModuleSliding } from '../transitions/direction.ts'
import { QUICK_CHANGE_MS, useRouterBusy } from './routerState.ts'

const SKELETON_DELAY_MS = 320
/**
 * Delay before the skeleton offers to stay on the old page. Even a slow connection has usually loaded the new page by
 * then.
 */
const LONG_WAIT_MS = 5000

/** Animates a new page in, and covers the old one with a skeleton when the next takes long to load. */
export function PageTransition({ children }: { children: ReactNode }) {
  const busy = useRouterBusy()
  const covered = useLasting(busy, SKELETON_DELAY_MS - QUICK_CHANGE_MS)
  return (
    <div className="tv-page-transition" aria-busy={covered}>
      <div
        className={covered ? 'tv-page-skeleton-layer tv-page-skeleton-layer--visible' : 'tv-page-skeleton-layer'}
        aria-hidden={!covered}
      >
        {covered && <Waiting />}
      </div>
      <div className="tv-page-content tv-page-content--enter">{children}</div>
    </div>
  )
}

/** The skeleton. It stays in view, however far down the old page was scrolled. */
function Waiting() {
  const router = useRouter()
  const isLong = useLasting(true, LONG_WAIT_MS)
  const stay = () =>
    void router.navigate({ href: router.state.resolvedLocation?.href, replace: true, resetScroll: false })
  return (
    <div className="tv-page-waiting">
      <div role="status">
        {isLong && (
          <p className="tv-page-waiting__note">
            The page is still loading. Your connection seems to be slow.
            <Button type="button" size="sm" onClick={stay}>
              Stay here
            </Button>
          </p>
        )}
      </div>
      <PageSkeleton />
    </div>
  )
}

/**
 * Returns true once `state` has been true for `delayMs` without a break, unless it became true during a module slide.
 */
function useLasting(state: boolean, delayMs: number) {
  const [isLasting, setIsLasting] = useState(false)

  useEffect(() => {
    if (!state || isModuleSliding()) return
    const timer = setTimeout(() => setIsLasting(true), delayMs)
    return () => {
      clearTimeout(timer)
      setIsLasting(false)
    }
  }, [state, delayMs])

  return isLasting
}
