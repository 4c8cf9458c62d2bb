import { Contact, GraduationCap, House, ListChecks, type LucideIcon } from 'lucide-react'
import type { NavSection } from '../../core/navigation.ts'
import type { PagePath } from '../../core/pageLabels.ts'
import type { StudentDto } from '../../data/students.ts'
import type { TeacherDto } from '../../data/teachers.ts'

export interface SearchItem {
  id: string
  icon: LucideIcon
  label: string
  hint: string
  /** Lower case, each word after a blank: what typed words are matched against beside the label. */
  words: string
  /** A page, or one student on it. */
  to: PagePath
  studentId?: string
}

export interface SearchGroup {
  heading: string
  items: SearchItem[]
}

const wordsOf = (...texts: (string | null | undefined)[]) => ` ${texts.filter(Boolean).join(' ').toLowerCase()}`

const joined = (...texts: (string | null | undefined)[]) => texts.filter(Boolean).join(' · ')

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
  ].filter(({ to }) => to === '/' || to === '/setup' || open.has(to))
}

export function buildSearchPageItems(sections: readonly NavSection[]): SearchItem[] {
  return sections.flatMap((section) =>
    section.items.map(({ to, label, icon }) => ({
      id: `page-${to}`,
      icon,
      label,
      hint: section.label,
      words: wordsOf(label, section.label, 'page navigation'),
      to,
    })),
  )
}

export function studentItem(student: StudentDto): SearchItem {
  const { id, displayName, firstName, surname, classLabel, admissionNumber } = student
  return {
    id: `student-${id}`,
    icon: GraduationCap,
    label: displayName.trim() || joinName(firstName, surname),
    hint: joined(classLabel, admissionNumber || id.slice(0, 8)),
    // "NE-0799" is found by "0799" as well.
    words: wordsOf(classLabel, admissionNumber, admissionNumber?.replaceAll(/\W+/g, ' '), id, 'student'),
    to: '/students',
    studentId: id,
  }
}

const joinName = (...names: (string | null)[]) => names.filter(Boolean).join(' ').trim()

export function teacherItem({ id, displayName, department, employeeId, email }: TeacherDto): SearchItem {
  return {
    id: `teacher-${id}`,
    icon: Contact,
    label: displayName.trim() || 'Teacher',
    hint: joined(department, employeeId),
    words: wordsOf(department, employeeId, email, 'teacher faculty'),
    to: '/teachers',
  }
}
