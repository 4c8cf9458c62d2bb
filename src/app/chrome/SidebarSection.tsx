import { ChevronDown } from 'lucide-react'
import { isNavPathActive, type NavSection } from '../../core/navigation.ts'
import { moduleAccentForExactPath, sidebarItemStyle } from '../../shell/frame/accents.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { useRouterBusy } from '../../shell/frame/routerState.ts'
import { AlertCount } from './AlertCount.tsx'
import { ModuleLink } from './ModuleLink.tsx'

interface SidebarSectionProps {
  section: NavSection
  path: string
  open: boolean
  onToggle: () => void
}

export function SidebarSection({ section, path, open, onToggle }: SidebarSectionProps) {
  const busy = useRouterBusy()
  const regionId = `nav-section-${section.label.toLowerCase().replace(/\s+/g, '-')}`
  return (
    <div className="tv-nav-section">
      <button
        type="button"
        className="tv-nav-section__head"
        aria-expanded={open}
        aria-controls={regionId}
        onClick={onToggle}
      >
        {section.label}
        <ChevronDown aria-hidden className="tv-nav-section__chevron" />
      </button>
      {open && (
        <div id={regionId} role="region" aria-label={section.label} className="tv-nav-section__items">
          {section.items.map(({ to, label, icon }) => {
            const active = isNavPathActive(path, to)
            const pending = active && busy
            const accent = moduleAccentForExactPath(to)
            return (
              <ModuleLink
                key={to}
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
          })}
        </div>
      )}
    </div>
  )
}
