import { useLocation } from '@tanstack/react-router'
import { useState } from 'react'
import { findActiveNavSection, type NavSection, navSectionItems } from '../../core/navigation.ts'

/**
 * Which section is unfolded in the sidebar, and which one the bottom navigation shows. Both follow the page when it
 * moves to another section; until then the user's own choice holds.
 */
export function useSections(sections: readonly NavSection[]) {
  const active = useLocation({ select: ({ pathname }) => findActiveNavSection(pathname, sections) })
  const [choice, setChoice] = useState({ active, open: active, shown: active })
  if (active && active !== choice.active) setChoice({ active, open: active, shown: active })

  // The chosen section may have lost its last page since.
  const shown = navSectionItems(choice.shown, sections).length > 0 ? choice.shown : active
  return {
    open: choice.open,
    shown,
    modules: navSectionItems(shown, sections),
    toggle: (label: string) =>
      setChoice((current) => ({ ...current, open: current.open === label ? null : label, shown: label })),
  }
}
