import { useLocation } from '@tanstack/react-router'
import { X } from 'lucide-react'
import type { CSSProperties } from 'react'
import { isNavPathActive, type NavItem } from '../../core/pages/navigation.ts'
import { accentTileStyle, moduleAccentForExactPath } from '../../shell/frame/accents.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { ModalPanel } from '../../shell/kit/panels/ModalPanel.tsx'
import { AlertCount } from './AlertCount.tsx'
import { ModuleLink } from './ModuleLink.tsx'

interface MoreSheetProps {
  section: string
  items: readonly NavItem[]
  onClose: () => void
}

/** The modules of the section that do not fit into the bottom navigation. */
export function MoreSheet({ section, items, onClose }: MoreSheetProps) {
  const path = useLocation({ select: (location) => location.pathname })
  return (
    <ModalPanel aria-label={`More · ${section}`} className="tv-layer__bottom" onClose={onClose}>
      <div className="tv-more-sheet">
        <header className="tv-more-sheet__head">
          <h2>More · {section}</h2>
          <p className="tv-visually-hidden">Remaining modules in this section</p>
          <IconButton label="Close" size="sm" onClick={onClose}>
            <X />
          </IconButton>
        </header>
        <div className="tv-more-sheet__tiles">
          {items.map(({ to, label, icon }) => {
            const active = isNavPathActive(path, to)
            const accent = moduleAccentForExactPath(to)
            return (
              <ModuleLink
                key={to}
                to={to}
                className={active ? 'tv-nav-tile tv-nav-tile--active' : 'tv-nav-tile'}
                style={{ ...accentTileStyle(accent, active), '--nav-accent': accent.primary } as CSSProperties}
              >
                <IconChip icon={icon} accent={accent} active={active} />
                <span className="tv-nav-tile__label">{label}</span>
                {to === '/alerts' && <AlertCount />}
              </ModuleLink>
            )
          })}
        </div>
      </div>
    </ModalPanel>
  )
}
