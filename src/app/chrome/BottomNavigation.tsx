import { useLocation } from '@tanstack/react-router'
import { Ellipsis } from 'lucide-react'
import type { CSSProperties } from 'react'
import { isNavPathActive, type NavItem } from '../../core/pages/navigation.ts'
import { accentIconStyle, MODULE_ACCENTS, moduleAccentForExactPath } from '../../shell/frame/accents.ts'
import { AlertCount } from './AlertCount.tsx'
import { ModuleLink } from './ModuleLink.tsx'

interface BottomNavigationProps {
  section: string
  primary: readonly NavItem[]
  more: readonly NavItem[]
  onOpenMore: () => void
}

/** The modules of one section at the bottom of the screen, for screens without a sidebar. */
export function BottomNavigation({ section, primary, more, onOpenMore }: BottomNavigationProps) {
  const path = useLocation({ select: (location) => location.pathname })
  const inMore = more.some(({ to }) => isNavPathActive(path, to))
  const columns = more.length > 0 ? 5 : primary.length
  return (
    <nav
      className="tv-bottom-nav"
      data-admin-nav
      aria-label={`${section} modules`}
      style={{ '--tv-bottom-nav-columns': columns } as CSSProperties}
    >
      {primary.map(({ to, label, icon: Icon }) => {
        const active = isNavPathActive(path, to)
        const accent = moduleAccentForExactPath(to)
        return (
          <ModuleLink
            key={to}
            to={to}
            className={active ? 'tv-admin-nav-item tv-admin-nav-item--active' : 'tv-admin-nav-item'}
            style={active ? ({ '--nav-accent': accent.primary } as CSSProperties) : undefined}
          >
            <span className="tv-admin-nav-item__icon" style={accentIconStyle(accent, active)}>
              <Icon aria-hidden />
            </span>
            <span className="tv-admin-nav-item__label">{label}</span>
            {to === '/alerts' && <AlertCount />}
          </ModuleLink>
        )
      })}
      {more.length > 0 && (
        <button
          type="button"
          className={inMore ? 'tv-admin-nav-item tv-admin-nav-item--active' : 'tv-admin-nav-item'}
          aria-label={`More in ${section}`}
          aria-haspopup="dialog"
          onClick={onOpenMore}
        >
          <span className="tv-admin-nav-item__icon" style={accentIconStyle(MODULE_ACCENTS.slate, inMore)}>
            <Ellipsis aria-hidden />
          </span>
          <span className="tv-admin-nav-item__label">More</span>
        </button>
      )}
    </nav>
  )
}
