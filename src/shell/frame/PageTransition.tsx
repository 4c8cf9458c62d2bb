import { type ReactNode, useEffect, useState } from 'react'
import { PageSkeleton } from '../kit/PageSkeleton.tsx'
import { isModuleSliding } from '../transitions/direction.ts'
import { QUICK_CHANGE_MS, useRouterBusy } from './routerState.ts'

const SKELETON_DELAY_MS = 320

/** Lets a page enter softly, and covers it with a skeleton when the next one takes long. */
export function PageTransition({ children }: { children: ReactNode }) {
  const covered = useSkeletonCover()
  return (
    <div className="tv-page-transition" aria-busy={covered}>
      <div
        className={covered ? 'tv-page-skeleton-layer tv-page-skeleton-layer--visible' : 'tv-page-skeleton-layer'}
        aria-hidden={!covered}
      >
        {covered && <PageSkeleton />}
      </div>
      <div className="tv-page-content tv-page-content--enter">{children}</div>
    </div>
  )
}

/** True once the router has been busy for a while without a break; never during a module slide. */
function useSkeletonCover() {
  const busy = useRouterBusy()
  const [covered, setCovered] = useState(false)

  useEffect(() => {
    if (!busy || isModuleSliding()) return
    const timer = setTimeout(() => setCovered(true), SKELETON_DELAY_MS - QUICK_CHANGE_MS)
    return () => {
      clearTimeout(timer)
      setCovered(false)
    }
  }, [busy])

  return covered
}
