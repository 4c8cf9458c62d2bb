import { useState } from 'react'
import { findActiveNavSection, type NavSection } from '../../core/navigation.ts'

/**
 * Which section is unfolded in the sidebar, and which one the bottom navigation shows. Both follow the page when it
 * moves to another section; until then the user's own choice holds.
 */
export function useSections(path: string, sections: readonly NavSection[]) {
  const active = findActiveNavSection(path, sections)
  const [choice, setChoice] = useState({ active, open: active, shown: active })
  if (active && active !== choice.active) setChoice({ active, open: active, shown: active })

  const find = (label: string | null) => sections.find((section) => section.label === label)
  return {
    open: choice.open,
    shown: find(choice.shown) ?? find(active),
    toggle: (label: string) =>
      setChoice((current) => ({ ...current, open: current.open === label ? null : label, shown: label })),
  }
}
