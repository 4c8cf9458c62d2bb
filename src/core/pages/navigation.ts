import type { LucideIcon } from 'lucide-react'
import { ADMIN_PAGES, type PagePath } from './adminPages.ts'
import { isWithinRoute } from './paths.ts'

export interface NavItem {
  readonly to: PagePath
  readonly label: string
  readonly icon: LucideIcon
}

export interface NavSection {
  readonly label: string
  readonly items: readonly NavItem[]
}

/** The paths of pages that can be in the menu, which are those with an icon. */
type MenuPath = { [Path in PagePath]: (typeof ADMIN_PAGES)[Path] extends { icon: LucideIcon } ? Path : never }[PagePath]

const MENU: Readonly<Record<string, readonly MenuPath[]>> = {
  Intelligence: ['/', '/analytics'],
  People: ['/students', '/teachers', '/photos', '/parents', '/accounts'],
  Academics: [
    '/classes',
    '/enrollments',
    '/academic-management',
    '/subjects',
    '/timetable',
    '/student-attendance',
    '/attendance',
    '/teacher-attendance',
    '/exams',
    '/marks',
    '/homework',
    '/diary',
  ],
  Communications: ['/notifications', '/messages', '/announcements', '/alerts', '/complaints'],
  Operations: ['/permissions', '/modules', '/storage'],
  Services: ['/transport', '/leave', '/fees', '/admissions', '/careers'],
  Institute: ['/templates', '/documents', '/calendar', '/events'],
  Insights: ['/reports', '/teacher-performance'],
  Settings: ['/settings', '/profile-settings'],
}

/** All pages of the menu in display order. `useVisibleNavigation` leaves out those that the user may not open. */
export const ADMIN_NAV_SECTIONS: readonly NavSection[] = Object.entries(MENU).map(([label, paths]) => ({
  label,
  items: paths.map((to) => ({ to, label: ADMIN_PAGES[to].label, icon: ADMIN_PAGES[to].icon })),
}))

export function isNavPathActive(path: string, route: string) {
  return isWithinRoute(path, route)
}

/** The label of the section that contains the path, else of the first section. */
export function findActiveNavSection(path: string, sections: readonly NavSection[]): string | null {
  const holder = sections.find((section) => section.items.some((item) => isNavPathActive(path, item.to)))
  return (holder ?? sections[0])?.label ?? null
}

export function navSectionItems(label: string | null, sections: readonly NavSection[]): readonly NavItem[] {
  return sections.find((section) => section.label === label)?.items ?? []
}
