import { Link, useSearch } from '@tanstack/react-router'
import type { LucideIcon } from 'lucide-react'
import { type ComponentType, type ReactNode, Suspense, useLayoutEffect, useRef } from 'react'
import { PageSkeleton } from '../kit/PageSkeleton.tsx'
import { showChosen } from '../kit/panels/showChosen.ts'
import { PageErrorBoundary } from '../PageErrorBoundary.tsx'
import { startAnew } from '../retryPage.ts'
import { AppShell } from './AppShell.tsx'
import { IconChip } from './IconChip.tsx'
import { useShownPath } from './routerState.ts'

export interface HubView<View extends string = string> {
  /** As the address names it. */
  view: View
  label: string
  /** Where the screen is too narrow for the label. */
  shortLabel?: string
  /** The heading, where it says more than the tab. */
  title?: string
  subtitle?: ReactNode
  icon: LucideIcon
  /** The first comes with the page, the others from `lazyPage`. */
  content: ComponentType & { preload?: () => Promise<void> | undefined }
}

interface HubPageProps {
  /** What the page is called: "Academics". */
  name: string
  /** An address without a view shows the first. */
  views: readonly HubView[]
  /** What stands over the heading, unless that is the name. */
  eyebrow?: ReactNode
  /** What every view works with, such as the year. It stands on the line of the heading. */
  actions?: ReactNode
  /** What the address keeps from view to view. */
  search?: object
}

/** A page of several views under one row of tabs. The address holds the view; each starts afresh when it is opened. */
export function HubPage({ name, views, eyebrow = name, actions, search }: HubPageProps) {
  const wanted: unknown = useSearch({ strict: false, select: ({ view }) => view })
  const path = useShownPath()
  const tabs = useRef<HTMLElement>(null)
  const shown = views.find((entry) => entry.view === wanted) ?? views[0]!
  const { view, label, title = label, subtitle, content: Content } = shown
  // On a phone the address may open the page on a tab beyond the edge.
  useLayoutEffect(() => showChosen(tabs.current), [view])

  return (
    <AppShell eyebrow={eyebrow} title={title} subtitle={subtitle} titleActions={actions}>
      <nav ref={tabs} aria-label={name} className="tv-sidebar-scroll">
        <div className="tv-module-hub-nav">
          {views.map((tab) => {
            const isShown = tab.view === view
            // The page says so when it cannot be had.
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
        <PageErrorBoundary path={view} onRetry={async () => Content.preload?.()?.catch(startAnew)}>
          <Suspense fallback={<PageSkeleton />}>
            <Content />
          </Suspense>
        </PageErrorBoundary>
      </div>
    </AppShell>
  )
}
