import type { NavSection } from '../../core/navigation.ts'
import { InstituteSwitcher } from '../../shell/institute/InstituteSwitcher.tsx'
import { SidebarInstituteMark } from '../../shell/institute/SidebarInstituteMark.tsx'
import { AccountArea } from './AccountArea.tsx'
import { SidebarSection } from './SidebarSection.tsx'

interface SidebarProps {
  path: string
  sections: readonly NavSection[]
  openSection: string | null
  onToggleSection: (label: string) => void
}

/** Institute, menu and account. It stands beside the page on wide screens and in a drawer on all others. */
export function Sidebar({ path, sections, openSection, onToggleSection }: SidebarProps) {
  return (
    <div className="tv-sidebar">
      <div className="tv-sidebar__institute">
        <SidebarInstituteMark />
        <InstituteSwitcher />
      </div>
      <nav className="tv-sidebar__menu" aria-label="Main navigation">
        {sections.map((section) => (
          <SidebarSection
            key={section.label}
            section={section}
            path={path}
            open={section.label === openSection}
            onToggle={() => onToggleSection(section.label)}
          />
        ))}
      </nav>
      <AccountArea />
    </div>
  )
}
