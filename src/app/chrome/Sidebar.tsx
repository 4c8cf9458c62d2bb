import { useRouter } from '@tanstack/react-router'
import { useEffect, useRef } from 'react'
import type { NavSection } from '../../core/pages/navigation.ts'
import { scheduleIdleTask } from '../../core/timing/idleTask.ts'
import { InstituteSwitcher } from '../../shell/institute/InstituteSwitcher.tsx'
import { SidebarInstituteMark } from '../../shell/institute/SidebarInstituteMark.tsx'
import { AccountArea } from './AccountArea.tsx'
import { SidebarSection } from './SidebarSection.tsx'

interface SidebarProps {
  sections: readonly NavSection[]
  openSection: string | null
  onToggleSection: (label: string) => void
}

/** Institute, menu and account: beside the page on wide screens, in a drawer on others. */
export function Sidebar({ sections, openSection, onToggleSection }: SidebarProps) {
  const router = useRouter()
  const menu = useRef<HTMLElement>(null)
  // On a low screen, the link of the current page may be out of view. Scroll to it once the page has rendered.
  useEffect(() => {
    const showPage = () => {
      scheduleIdleTask(() => menu.current?.querySelector('[aria-current="page"]')?.scrollIntoView({ block: 'nearest' }))
    }
    showPage()
    return router.subscribe('onRendered', ({ pathChanged }) => pathChanged && showPage())
  }, [router, sections])

  return (
    <div className="tv-sidebar">
      <div className="tv-sidebar__institute">
        <SidebarInstituteMark />
        <InstituteSwitcher />
      </div>
      <nav ref={menu} className="tv-sidebar__menu" aria-label="Main navigation">
        {sections.map((section) => (
          <SidebarSection
            key={section.label}
            section={section}
            open={section.label === openSection}
            onToggle={() => onToggleSection(section.label)}
          />
        ))}
      </nav>
      <AccountArea />
    </div>
  )
}
