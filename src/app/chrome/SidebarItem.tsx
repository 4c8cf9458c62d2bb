import { useLocation } from '@tanstack/react-router'
import { isNavPathActive, type NavItem } from '../../core/pages/navigation.ts'
import { moduleAccentForExactPath, sidebarItemStyle } from '../../shell/frame/accents.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { useRouterBusy } from '../../shell/frame/routerState.ts'
import { AlertCount } from './AlertCount.tsx'
import { ModuleLink } from './ModuleLink.tsx'

export function SidebarItem({ item }: { item: NavItem }) {
  const { to, label, icon } = item
  const active = useLocation({ select: ({ pathname }) => isNavPathActive(pathname, to) })
  const pending = useRouterBusy(active)
  const accent = moduleAccentForExactPath(to)
  return (
    <ModuleLink
      to={to}
      className={pending ? 'tv-nav-item tv-nav-item--pending' : 'tv-nav-item'}
      style={sidebarItemStyle(accent, active)}
    >
      <IconChip icon={icon} size="sm" accent={accent} active={active} />
      <span className="tv-nav-item__label">{label}</span>
      {to === '/alerts' && <AlertCount />}
      {active && <span className="tv-nav-item__dot" aria-hidden />}
    </ModuleLink>
  )
}
