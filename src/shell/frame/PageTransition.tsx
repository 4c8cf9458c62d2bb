import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { PageSkeleton } from '../kit/PageSkeleton.tsx'
import { isModuleSliding } from '../transitions/direction.ts'
import { useRouterBusy } from './routerState.ts'

const SKELETON_DELAY_MS = 320

interface PageTransitionProps {
  children: ReactNode
  /** A new key plays the entrance again. */
  pageKey: string
}

/** Lets a page enter softly, and covers it with a skeleton when the next one takes long. */
export function PageTransition({ children, pageKey }: PageTransitionProps) {
  const covered = useSkeletonCover(pageKey)
  const content = useRef<HTMLDivElement>(null)
  const enteredKey = useRef(pageKey)

  useLayoutEffect(() => {
    const element = content.current
    if (!element || enteredKey.current === pageKey) return
    enteredKey.current = pageKey
    element.classList.remove('tv-page-content--enter')
    element.getBoundingClientRect() // the class only plays its animation again after a style recalculation
    element.classList.add('tv-page-content--enter')
  }, [pageKey])

  return (
    <div className="tv-page-transition" aria-busy={covered}>
      <div
        className={covered ? 'tv-page-skeleton-layer tv-page-skeleton-layer--visible' : 'tv-page-skeleton-layer'}
        aria-hidden={!covered}
      >
        {covered && <PageSkeleton />}
      </div>
      <div ref={content} className="tv-page-content tv-page-content--enter" data-page-key={pageKey}>
        {children}
      </div>
    </div>
  )
}

/** True once the router has been busy for a while without a break; never during a module slide. */
function useSkeletonCover(pageKey: string) {
  const busy = useRouterBusy()
  const [covered, setCovered] = useState(false)

  useEffect(() => {
    if (!busy || isModuleSliding()) return
    const timer = setTimeout(() => setCovered(true), SKELETON_DELAY_MS)
    return () => {
      clearTimeout(timer)
      setCovered(false)
    }
  }, [busy, pageKey])

  return covered
}
