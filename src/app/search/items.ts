import { Contact, GraduationCap, House, ListChecks, type LucideIcon } from 'lucide-react'
import { isOpenToRole } from '../../core/access/permissions.ts'
import { searchable } from '../../core/format/searchText.ts'
import { adminPage, type PagePath } from '../../core/pages/adminPages.ts'
import { isRouteModuleEnabled, moduleOfPath, readEnabledModules } from '../../core/pages/moduleCatalog.ts'
import { ADMIN_NAV_SECTIONS, type NavSection } from '../../core/pages/navigation.ts'
import { visibleNavigation } from '../../core/pages/useVisibleNavigation.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import type { TeacherListItem } from '../../data/people/teachers.ts'

export interface SearchItem {
  id: string
  icon: LucideIcon
  label: string
  hint: string
  /** More words that find this entry, each after a space and normalised with `searchable`. */
  words: string
  /** The page to open. If `studentId` is set, that student's page opens instead. */
  to: PagePath
  studentId?: string
  /** Filters for the URL of the page. */
  search?: Record<string, string>
  /** Id of the element to scroll to. */
  hash?: string
}

export interface SearchGroup {
  heading: string
  items: SearchItem[]
}

const wordsOf = (...texts: string[]) => ` ${texts.map(searchable).join(' ')}`

/** Joins the known texts; "—" means unknown. */
const joined = (...texts: string[]) => texts.filter((text) => text && text !== '—').join(' · ')

export function quickLinks(sections: readonly NavSection[]): SearchItem[] {
  const link = (to: PagePath, icon: LucideIcon, label: string, words: string): SearchItem => ({
    id: `quick-${to}`,
    icon,
    label,
    hint: '',
    words: wordsOf(words),
    to,
  })
  const open = new Set(sections.flatMap((section) => section.items.map((item) => item.to)))
  return [
    link('/', House, 'Overview', 'command center dashboard home'),
    link('/students', GraduationCap, 'All Students', 'students roster list'),
    link('/teachers', Contact, 'All Teachers', 'teachers faculty staff'),
    link('/setup', ListChecks, 'Setup', 'institute checklist first steps'),
  ].filter(({ to }) => to === '/setup' || open.has(to))
}

export function buildSearchPageItems(sections: readonly NavSection[]): SearchItem[] {
  return sections.flatMap((section) =>
    section.items.flatMap(({ to, label, icon }) => {
      const { searchWords = '', searchTab: tab } = adminPage(to)
      const page = {
        id: `page-${to}`,
        icon,
        label,
        hint: section.label,
        words: wordsOf(label, section.label, 'page navigation', searchWords),
        to,
      }
      if (!tab) return page
      const words = wordsOf(tab.label, label, tab.searchWords)
      return [page, { ...page, id: `${page.id}#${tab.id}`, label: tab.label, hint: label, words, hash: tab.id }]
    }),
  )
}

/**
 * Search entries for the pages of modules that are switched off on this device. Each entry opens the modules page at
 * the module's switch.
 */
export function switchedOffItems(): SearchItem[] {
  const modules = readEnabledModules()
  const isOff = (path: string) => isOpenToRole(path) && !isRouteModuleEnabled(path, modules)
  return buildSearchPageItems(visibleNavigation(ADMIN_NAV_SECTIONS, isOff)).map((page) => ({
    ...page,
    hint: 'Switch on in Modules',
    to: '/modules',
    hash: moduleOfPath(page.to)?.id,
  }))
}

export function studentItem({ id, name, grade, sectionLabel, admissionNumber }: StudentListItem): SearchItem {
  const number = admissionNumber ?? id.slice(0, 8)
  return {
    id: `student-${id}`,
    icon: GraduationCap,
    label: name,
    hint: joined(grade, number),
    // "NE-0799" is found by "0799" as well.
    words: wordsOf(grade, sectionLabel ?? '', number, number.replaceAll(/\W+/g, ' '), 'student'),
    to: '/students',
    studentId: id,
  }
}

export function teacherItem({ id, name, dept, employeeId, email, assignedSections }: TeacherListItem): SearchItem {
  return {
    id: `teacher-${id}`,
    icon: Contact,
    label: name,
    hint: joined(dept, employeeId),
    words: wordsOf(dept, employeeId, email, ...assignedSections, 'teacher faculty'),
    to: '/teachers',
    // Show only this teacher, because the page has no address for a single one.
    search: { q: name },
  }
}
