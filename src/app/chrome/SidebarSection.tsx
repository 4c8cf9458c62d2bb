import { ChevronDown } from 'lucide-react'
import type { NavSection } from '../../core/pages/navigation.ts'
import { endDoubleClick } from '../../shell/kit/panels/doubleClick.ts'
import { SidebarItem } from './SidebarItem.tsx'

interface SidebarSectionProps {
  section: NavSection
  open: boolean
  onToggle: () => void
}

export function SidebarSection({ section, open, onToggle }: SidebarSectionProps) {
  const regionId = `nav-section-${section.label.toLowerCase().replace(/\s+/g, '-')}`
  return (
    <div>
      <button
        type="button"
        className="tv-nav-section__head"
        aria-expanded={open}
        aria-controls={regionId}
        onClick={() => {
          onToggle()
          // Opening this section closes another one, which may move a link under the pointer. A double click would open
          // that link.
          endDoubleClick()
        }}
      >
        {section.label}
        <ChevronDown aria-hidden className="tv-nav-section__chevron" />
      </button>
      {open && (
        <div id={regionId} role="region" aria-label={section.label} className="tv-nav-section__items">
          {section.items.map((item) => (
            <SidebarItem key={item.to} item={item} />
          ))}
        </div>
      )}
    </div>
  )
}
