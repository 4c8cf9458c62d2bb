import { phoneNumberIn } from '../../core/format/phone.ts'
import type { CareerListItem } from '../../data/admissions/careers.ts'
import type { TeacherRole } from '../../data/people/teacherWords.ts'
import { emailError } from '../../people/emailError.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'

export interface HiringForm {
  name: string
  role: TeacherRole
  phone: string
  email: string
  qualification: string
  employeeId: string
  dateOfBirth: string
  createHarbelleAccount: boolean
}

/** Departments with words that job titles contain. The first match decides. */
const DEPARTMENTS: [department: string, ...words: string[]][] = [
  ['Mathematics', 'math'],
  ['Physics', 'physics'],
  ['Chemistry', 'chem'],
  ['Biology', 'bio'],
  ['English', 'english', 'literature'],
  ['Sports', 'sport', 'coach', 'pe'],
  ['Science', 'lab'],
  ['Administration', 'office', 'admin'],
]
const ACTIVITIES = ['coach', 'sport', 'activity', 'office', 'admin', 'executive']

const contains = (title: string, words: string[]) => words.some((word) => title.toLowerCase().includes(word))

export const departmentFromJobTitle = (title: string) =>
  DEPARTMENTS.find(([, ...words]) => contains(title, words))?.[0] ?? 'General'

export const teacherRoleFromJobTitle = (title: string): TeacherRole =>
  contains(title, ACTIVITIES) ? 'activity-coordinator' : 'subject-teacher'

export const hiringForm = ({ name, role }: CareerListItem): HiringForm => ({
  name,
  role: teacherRoleFromJobTitle(role),
  phone: '',
  email: '',
  qualification: '',
  employeeId: '',
  dateOfBirth: '',
  createHarbelleAccount: false,
})

export const hiringErrors = ({ name, phone, email, createHarbelleAccount }: HiringForm): FieldErrors<HiringForm> => ({
  name: !name.trim() && 'Full name is required.',
  phone:
    !phoneNumberIn(phone) &&
    (createHarbelleAccount
      ? 'Mobile (10 digits) is required — teachers log in with phone.'
      : phone !== '' && 'Enter all 10 digits.'),
  email: emailError(email),
})
