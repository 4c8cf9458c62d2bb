import type { NavSection } from '../../core/pages/navigation.ts'
import { PAGES_FOR_EVERYBODY } from '../../core/pages/openPages.ts'
import { isAdminPage } from '../../core/pages/pageLabels.ts'
import { isPathAllowedBySetupGate, type SetupGateState } from '../../onboarding/setup/setupGate.ts'

interface PageState {
  path: string
  /** The access role is known and may not open the page. */
  closedToRole: boolean
  moduleEnabled: boolean
  gate: SetupGateState
  /** The menu as this user sees it. */
  sections: readonly NavSection[]
}

/** The path to redirect to from this page; null to stay. */
export function pageRedirect({ path, closedToRole, moduleEnabled, gate, sections }: PageState): string | null {
  if (!isAdminPage(path)) return null
  const pages = sections.flatMap((section) => section.items.map((item) => item.to))
  const [first] = pages

  const isForEverybody = PAGES_FOR_EVERYBODY.includes(path)
  if (closedToRole && !isForEverybody && first && first !== path) return first
  if (!moduleEnabled && !isForEverybody) {
    const target = pages.includes('/') ? '/' : (first ?? '/')
    if (target !== path) return target
  }
  return isPathAllowedBySetupGate(path, gate) ? null : '/setup'
}
