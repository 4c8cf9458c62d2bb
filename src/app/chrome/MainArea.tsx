import { useRouter } from '@tanstack/react-router'
import { useEffect, useRef } from 'react'
import { isClosedWithoutYear } from '../../core/access/writes.ts'
import type { NavSection } from '../../core/pages/navigation.ts'
import { isWithinRoute } from '../../core/pages/paths.ts'
import { keepLostFocus } from '../../shell/frame/lostFocus.ts'
import { useShownPath } from '../../shell/frame/routerState.ts'
import { attachWheelChaining } from '../../shell/kit/panels/wheelChaining.ts'
import { PageErrorBoundary } from '../../shell/loading/PageErrorBoundary.tsx'
import { retryPage } from '../../shell/loading/retryPage.ts'
import { PullToRefresh } from '../../shell/refresh/PullToRefresh.tsx'
import { ModuleTransition } from '../../shell/transitions/ModuleTransition.tsx'
import type { ModuleRow } from '../../shell/transitions/moduleRow.ts'
import { useModuleSwipe } from '../../shell/transitions/useModuleSwipe.ts'
import { ReadOnlyNotice } from '../../shell/writes/ReadOnlyNotice.tsx'
import { OpenPage } from './OpenPage.tsx'

/**
 * Whether the page shows the read-only notice. Home and the set-up page have their own hint instead. The academic
 * management page shows the notice too, because the user can end the read-only state there.
 */
const needsReadOnlyNotice = (path: string) =>
  isWithinRoute(path, '/academic-management') || (!['/', '/setup'].includes(path) && isClosedWithoutYear(path))

interface MainAreaProps {
  sections: readonly NavSection[]
  row: ModuleRow
  slides: boolean
  onOpenModule: (path: string) => void
  onOpenMenu: () => void
}

/** Contains the page, and scrolls instead of the window. */
export function MainArea({ sections, row, slides, onOpenModule, onOpenMenu }: MainAreaProps) {
  const area = useRef<HTMLElement>(null)
  const pathname = useShownPath()
  const router = useRouter()
  useModuleSwipe({
    containerRef: area,
    enabled: slides,
    pathname,
    row,
    onNavigate: onOpenModule,
    onApproach: (path) => void router.preloadRoute({ to: path }),
    onSwipePrevFromFirst: onOpenMenu,
  })
  useEffect(() => (area.current ? attachWheelChaining(area.current) : undefined), [])
  useEffect(() => (area.current ? keepLostFocus(area.current, router) : undefined), [router])

  return (
    <main
      ref={area}
      id="main-content"
      className="tv-main"
      tabIndex={-1}
      // The router stores the scroll position of each page under this name.
      data-scroll-restoration-id="main-content"
    >
      <PullToRefresh scrollRef={area}>
        {needsReadOnlyNotice(pathname) && <ReadOnlyNotice />}
        <div className="tv-module-swipe-stage">
          <ModuleTransition pathname={pathname} row={row} enabled={slides}>
            <PageErrorBoundary path={pathname} onRetry={() => retryPage(router)}>
              <OpenPage path={pathname} sections={sections} />
            </PageErrorBoundary>
          </ModuleTransition>
        </div>
      </PullToRefresh>
    </main>
  )
}
