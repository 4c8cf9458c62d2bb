import { useLocation } from '@tanstack/react-router'
import { useState } from 'react'
import { findActiveNavSection, type NavSection, navSectionItems } from '../../core/pages/navigation.ts'

/**
 * Tracks the open section of the sidebar and the section shown in the bottom navigation. Both change when the user
 * opens a page of another section; until then the user's own choice stays.
 */
export function useSections(sections: readonly NavSection[]) {
  const active = useLocation({ select: ({ pathname }) => findActiveNavSection(pathname, sections) })
  const [choice, setChoice] = useState({ active, open: active, shown: active })
  if (active && active !== choice.active) setChoice({ active, open: active, shown: active })

  // The chosen section may have no pages left, for example after a module was switched off.
  const shown = navSectionItems(choice.shown, sections).length > 0 ? choice.shown : active
  return {
    open: choice.open,
    shown,
    modules: navSectionItems(shown, sections),
    toggle: (label: string) =>
      setChoice((current) => ({ ...current, open: current.open === label ? null : label, shown: label })),
  }
}
