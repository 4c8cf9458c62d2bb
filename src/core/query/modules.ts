import { DAY_MS } from '../durations.ts'
import type { AdminQueryKey, AdminQueryRoot } from './keys.ts'

interface AdminModule {
  /** Whose changes its answers show, beside its own. */
  shows: readonly AdminQueryRoot[]
  /** Up to this age an answer is shown without asking again. */
  freshMs: number
}

/** Also how often an open inbox is read again. */
export const BUSY_FRESH_MS = 45_000
/** From the pointer on a link to a record until its page is there. */
export const OPENED_FRESH_MS = 5000

/** The school's structure and its directories: a write, or a refresh, reads them again. */
const steady = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: 7 * DAY_MS })
/** What others write all day. */
const busy = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: BUSY_FRESH_MS })
/** One record, opened to work on it. */
const opened = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: OPENED_FRESH_MS })

/** A module that names students, say, lists them here. Nobody who changes a student needs to know of it. */
const MODULES: Record<AdminQueryRoot, AdminModule> = {
  students: steady('enrollments', 'classes', 'photos'),
  student: opened('students', 'enrollments', 'classes', 'parents', 'photos'),
  teachers: steady('photos'),
  teacher: opened('teachers', 'photos'),
  parents: steady('students'),
  parent: opened('parents', 'students', 'enrollments'),
  photos: steady('students', 'teachers', 'enrollments', 'transport'),
  enrollments: steady('students', 'classes'),

  // Once a year everything moves on, for whoever is at work as well: `AcademicYearLockSync` follows.
  'academic-years': busy('classes'),
  retention: busy('students', 'enrollments'),
  transfers: busy('students'),
  classes: steady('academic-years', 'students', 'teachers', 'enrollments'),
  'class-section': opened('classes', 'subjects', 'students', 'teachers', 'enrollments'),
  subjects: steady('classes', 'teachers'),
  subject: opened('subjects', 'classes', 'teachers'),
  catalog: steady('academic-years', 'classes', 'subjects', 'teachers'),
  timetable: steady('classes', 'subjects', 'teachers'),

  attendance: busy('students', 'enrollments', 'classes', 'subjects', 'teachers', 'timetable'),
  'teacher-attendance': busy('teachers'),
  leave: busy('students', 'teachers', 'classes'),
  complaints: busy('students', 'parents', 'teachers'),
  diary: busy('classes', 'subjects', 'teachers'),
  homework: busy('classes', 'subjects', 'teachers'),
  calendar: busy('events'),
  // The dates of the calendar are events too.
  events: busy('calendar'),
  exams: busy('classes', 'subjects'),
  marks: busy('exams', 'students', 'enrollments', 'classes', 'subjects', 'teachers'),
  'marks-sheet': opened('marks', 'exams', 'students', 'enrollments', 'classes', 'subjects', 'teachers'),
  fees: busy('students', 'enrollments', 'classes', 'academic-years'),
  admissions: busy('students'),
  admission: opened('admissions', 'students'),
  careers: busy('teachers'),
  transport: busy('students', 'enrollments', 'photos'),
  documents: busy('students', 'templates'),
  templates: busy(),

  notifications: busy('announcements'),
  alerts: busy(),
  announcements: busy(),
  // Who gets one is notified.
  messages: busy('notifications'),

  home: busy('students', 'teachers', 'attendance', 'fees', 'leave', 'complaints'),
  analytics: busy(
    'students',
    'teachers',
    'parents',
    'enrollments',
    'classes',
    'subjects',
    'attendance',
    'fees',
    'marks',
    'leave',
    'complaints',
    'homework',
  ),
  reports: busy(),
  'teacher-performance': busy('teachers'),

  institute: steady(),
  // Whoever deletes a role is told how many logins go with it.
  permissions: opened('teachers', 'accounts'),
  accounts: steady('permissions', 'students', 'parents', 'teachers'),
  storage: busy('photos', 'documents'),
}

/** The module of a key; undefined for the few queries that belong to no institute. */
const moduleOf = ([, , root]: AdminQueryKey) => MODULES[root as AdminQueryRoot] as AdminModule | undefined

export const freshMsOf = (queryKey: AdminQueryKey) => moduleOf(queryKey)?.freshMs ?? steady().freshMs

/** Whether the query's answer holds something of what was changed. */
export function showsChanges(queryKey: AdminQueryKey, changes: readonly AdminQueryRoot[]): boolean {
  const root = queryKey[2]
  return changes.some((changed) => changed === root || moduleOf(queryKey)?.shows.includes(changed))
}
