import type { ReactNode } from 'react'
import { useBackButton } from '../useBackButton.ts'
import { MobileActions } from './MobileActions.tsx'
import { ModuleAccentScope } from './ModuleAccentScope.tsx'
import { PageTransition } from './PageTransition.tsx'
import { useShownPath } from './routerState.ts'

interface AppShellProps {
  children: ReactNode
  /** Names the page's view. Its heading stands in the page's own hero. */
  title: string
  titleActions?: ReactNode
  actions?: ReactNode
  /** While a long form is open: keeps the actions in view, at the lower edge. */
  pinsActions?: boolean
  /** What phones show in the bar above the bottom navigation, when it differs from the actions. */
  mobileActions?: ReactNode
}

/** The frame of a page: actions at the top, the module's colours, entrance and loading skeleton. */
export function AppShell({
  children,
  title,
  titleActions,
  actions,
  pinsActions = false,
  mobileActions = actions,
}: AppShellProps) {
  const path = useShownPath()
  useBackButton()
  const pageKey = `${path}::${title}`
  const buttons = (titleActions || actions) && (
    <>
      {titleActions && <div className="tv-page-title-actions">{titleActions}</div>}
      {actions && <div className="tv-actions-bar">{actions}</div>}
    </>
  )

  return (
    <div className="tv-page">
      {buttons && (
        <header
          key={pageKey}
          className={`tv-page-header ${pinsActions ? 'tv-page-header--pinned' : 'tv-page-header--enter'}`}
        >
          {buttons}
        </header>
      )}
      <PageTransition pageKey={pageKey}>
        <ModuleAccentScope>{children}</ModuleAccentScope>
      </PageTransition>
      {mobileActions && <MobileActions>{mobileActions}</MobileActions>}
    </div>
  )
}
