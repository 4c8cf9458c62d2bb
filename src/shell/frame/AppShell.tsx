import { Lock } from 'lucide-react'
import type { ReactNode } from 'react'
import { isPlatformReadOnly, usePlatformReadOnlyState } from '../../core/access/readOnly.ts'
import { isClosedWithoutYear } from '../../core/access/writes.ts'
import { useBackButton } from '../phone/useBackButton.ts'
import { useWriteGuard } from '../writes/writeGuard.tsx'
import { MobileActions } from './MobileActions.tsx'
import { ModuleAccentScope } from './ModuleAccentScope.tsx'
import { PageTransition } from './PageTransition.tsx'
import { useShownPath } from './routerState.ts'

interface AppShellProps {
  children: ReactNode
  /** The section that the page belongs to, shown above the title. */
  eyebrow?: ReactNode
  /** The page's heading. Home passes no title, because it renders its own heading. */
  title?: ReactNode
  subtitle?: ReactNode
  /** Controls for the whole page, such as the year. On phones they are below the title. */
  titleActions?: ReactNode
  /** Buttons beside the heading. On phones they are in a bar above the bottom navigation. */
  actions?: ReactNode
  /** While a long form is open: keeps the actions in view, at the lower edge. */
  pinsActions?: boolean
  /** Buttons for the bar above the bottom navigation on phones, when they differ from `actions`. */
  mobileActions?: ReactNode
}

/** The frame of a page: its heading with the actions beside it, in the colours of its module, then its content. */
export function AppShell({
  children,
  eyebrow,
  title,
  subtitle,
  titleActions,
  actions,
  pinsActions = false,
  mobileActions = actions,
}: AppShellProps) {
  useBackButton()
  const bar = actions && <div className="tv-actions-bar">{actions}</div>
  return (
    <div className="tv-page">
      <PageTransition>
        <ModuleAccentScope>
          {(title || titleActions || actions) && (
            <header className={`tv-page-header ${pinsActions ? 'tv-page-header--pinned' : ''}`}>
              {title && (
                <div className="tv-module-hero">
                  <p className="tv-module-hero__eyebrow">
                    {eyebrow} <ViewOnlyMark />
                  </p>
                  <h1 className="tv-module-hero__title">{title}</h1>
                  {subtitle && <p className="tv-module-hero__sub">{subtitle}</p>}
                </div>
              )}
              {titleActions && <div className="tv-page-title-actions">{titleActions}</div>}
              {!pinsActions && bar}
            </header>
          )}
          {children}
          {/*
           * Pinned actions are seen below the form, so they follow it in the DOM too. The Tab key then reaches them
           * last.
           */}
          {pinsActions && bar}
        </ModuleAccentScope>
      </PageTransition>
      {mobileActions && <MobileActions>{mobileActions}</MobileActions>}
    </div>
  )
}

/** Shows "View only" before the user tries a change. Pages closed by a missing academic year have a notice instead. */
function ViewOnlyMark() {
  const { refusal } = useWriteGuard()
  const platform = usePlatformReadOnlyState()
  const path = useShownPath()
  if (!refusal || (isPlatformReadOnly(platform) && isClosedWithoutYear(path))) return null
  return (
    <span className="tv-view-only" title={refusal}>
      <Lock aria-hidden="true" /> View only
    </span>
  )
}
