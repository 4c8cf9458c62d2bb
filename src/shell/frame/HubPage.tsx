import { Link, useSearch } from '@tanstack/react-router'
import type { LucideIcon } from 'lucide-react'
import { type ComponentType, type ReactNode, Suspense, useLayoutEffect, useRef } from 'react'
import { PageSkeleton } from '../kit/PageSkeleton.tsx'
import { showChosen } from '../kit/panels/showChosen.ts'
import { PageErrorBoundary } from '../loading/PageErrorBoundary.tsx'
import { reloadApplication } from '../loading/retryPage.ts'
import { AppShell } from './AppShell.tsx'
import { IconChip } from './IconChip.tsx'
import { useShownPath } from './routerState.ts'

export interface HubView<View extends string = string> {
  /** Value of `view` in the URL. */
  view: View
  label: string
  /** Text of the tab where the screen is too narrow for `label`. */
  shortLabel?: string
  /** Heading of the page while this view is open. Defaults to `label`. */
  title?: string
  subtitle?: ReactNode
  icon: LucideIcon
  /** The first view is loaded with the page, the others through `lazyPage`. */
  content: ComponentType & { preload?: () => Promise<void> | undefined }
}

interface HubPageProps {
  /** Name of the page, such as "Academics". */
  name: string
  /** If the URL names no view, the first one is shown. */
  views: readonly HubView[]
  /** Text above the heading. Defaults to the name. */
  eyebrow?: ReactNode
  /** Controls for every view, such as the year, on the line of the heading. */
  actions?: ReactNode
  /** Search parameters that are kept when the view changes. */
  search?: object
}

/** A page of several views under one row of tabs. The URL holds the view; each view starts afresh when it is opened. */
export function HubPage({ name, views, eyebrow = name, actions, search }: HubPageProps) {
  const wanted: unknown = useSearch({ strict: false, select: ({ view }) => view })
  const path = useShownPath()
  const tabs = useRef<HTMLElement>(null)
  const shown = views.find((entry) => entry.view === wanted) ?? views[0]!
  const { view, label, title = label, subtitle, content: Content } = shown
  // On a phone, the tab in the URL may be scrolled out of view.
  useLayoutEffect(() => showChosen(tabs.current), [view])

  return (
    <AppShell eyebrow={eyebrow} title={title} subtitle={subtitle} titleActions={actions}>
      <nav ref={tabs} aria-label={name} className="tv-sidebar-scroll">
        <div className="tv-module-hub-nav">
          {views.map((tab) => {
            const isShown = tab.view === view
            // Ignore the error: the page shows it when the view is opened.
            const fetchView = () => void tab.content.preload?.()?.catch(() => {})
            return (
              <Link
                key={tab.view}
                to={path}
                search={{ ...search, view: tab.view } as never}
                title={tab.label}
                aria-current={isShown ? 'page' : undefined}
                onPointerEnter={fetchView}
                onFocus={fetchView}
                className="tv-hub-tab tv-hover-group"
              >
                <IconChip icon={tab.icon} size="xs" variant={isShown ? 'brand' : 'soft'} active={isShown} />
                <span className="tv-hub-tab__label">{tab.label}</span>
                <span className="tv-hub-tab__short-label">{tab.shortLabel ?? tab.label}</span>
              </Link>
            )
          })}
        </div>
      </nav>
      <div key={view} className="tv-page-content--enter">
        <PageErrorBoundary path={view} onRetry={async () => Content.preload?.()?.catch(reloadApplication)}>
          <Suspense fallback={<PageSkeleton />}>
            <Content />
          </Suspense>
        </PageErrorBoundary>
      </div>
    </AppShell>
  )
}
