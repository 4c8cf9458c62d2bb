import type { ReactNode } from 'react'
import { useBackButton } from '../useBackButton.ts'
import { MobileActions } from './MobileActions.tsx'
import { ModuleAccentScope } from './ModuleAccentScope.tsx'
import { PageTransition } from './PageTransition.tsx'
import { useShownPath } from './routerState.ts'

interface AppShellProps {
  children: ReactNode
  /** The heading of Home. Other pages open with a `ModuleHero`; there it only names the page's view. */
  title: string
  subtitle?: ReactNode
  titleActions?: ReactNode
  actions?: ReactNode
  /** While a long form is open: keeps the actions in view, at the lower edge. */
  pinsActions?: boolean
  /** What phones show in the bar above the bottom navigation, when it differs from the actions. */
  mobileActions?: ReactNode
}

/** The frame of a page: heading or actions at the top, the module's colours, entrance and loading skeleton. */
export function AppShell({
  children,
  title,
  subtitle,
  titleActions,
  actions,
  pinsActions = false,
  mobileActions = actions,
}: AppShellProps) {
  const path = useShownPath()
  useBackButton()
  const pageKey = `${path}::${title}`
  const titled = path === '/'
  const buttons = (titleActions || actions) && (
    <>
      {titleActions && <div className="tv-page-title-actions">{titleActions}</div>}
      {actions && <div className="tv-actions-bar">{actions}</div>}
    </>
  )

  return (
    <div className="tv-page">
      {titled ? (
        <header key={pageKey} className="tv-page-header tv-page-header--enter">
          <div className="tv-page-heading">
            <h1 className="tv-page-title">{title}</h1>
            {subtitle && <p className="tv-page-subtitle">{subtitle}</p>}
          </div>
          {buttons}
        </header>
      ) : (
        buttons && (
          <header
            key={pageKey}
            className={`tv-page-header tv-page-header--actions-only ${pinsActions ? 'tv-page-header--pinned' : 'tv-page-header--enter'}`}
          >
            {buttons}
          </header>
        )
      )}
      <PageTransition pageKey={pageKey}>
        {titled ? children : <ModuleAccentScope>{children}</ModuleAccentScope>}
      </PageTransition>
      {mobileActions && <MobileActions>{mobileActions}</MobileActions>}
    </div>
  )
}
