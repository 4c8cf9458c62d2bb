import { DAY_MS } from '../timing/durations.ts'
import type { AdminQueryKey, AdminQueryRoot } from './keys.ts'

interface AdminModule {
  /**
   * Other modules whose records are part of this module's answers. When those records change, the answers are stale.
   */
  shows: readonly AdminQueryRoot[]
  /** Up to this age, an answer is shown without a new request. */
  freshMs: number
}

/**
 * How long answers count as fresh if colleagues change the data all day. Also the interval at which an open inbox is
 * refetched.
 */
export const BUSY_FRESH_MS = 45_000
/**
 * How long a record that is opened to be edited counts as fresh. Long enough to use the data that was prefetched when
 * the pointer was over the link.
 */
export const OPENED_FRESH_MS = 5000

/** For structure and directories, which change rarely. Only a write or a refresh refetches them. */
const changesRarely = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: 7 * DAY_MS })
/** For data that colleagues change all day. */
const changesOften = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: BUSY_FRESH_MS })
/** For one record, which is opened to be edited. */
const opened = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: OPENED_FRESH_MS })

/**
 * Each module lists what its answers contain. Code that changes students does not need to know which modules show them.
 */
const MODULES: Record<AdminQueryRoot, AdminModule> = {
  students: changesRarely('enrollments', 'classes', 'photos'),
  student: opened('students', 'enrollments', 'classes', 'parents', 'photos'),
  teachers: changesRarely('photos'),
  teacher: opened('teachers', 'photos'),
  parents: changesRarely('students'),
  parent: opened('parents', 'students', 'enrollments'),
  photos: changesRarely('students', 'teachers', 'enrollments', 'transport'),
  enrollments: changesRarely('students', 'classes'),

  // A new academic year must reach open pages soon: `AcademicYearLockSync` watches this query.
  'academic-years': changesOften('classes'),
  retention: changesOften('students', 'enrollments'),
  transfers: changesOften('students'),
  classes: changesRarely('academic-years', 'students', 'teachers', 'enrollments'),
  'class-section': opened('classes', 'subjects', 'students', 'teachers', 'enrollments'),
  subjects: changesRarely('classes', 'teachers'),
  subject: opened('subjects', 'classes', 'teachers'),
  catalog: changesRarely('academic-years', 'classes', 'subjects', 'teachers'),
  timetable: changesRarely('classes', 'subjects', 'teachers'),

  attendance: changesOften('academic-years', 'students', 'enrollments', 'classes', 'subjects', 'teachers', 'timetable'),
  'teacher-attendance': changesOften('teachers'),
  leave: changesOften('students', 'teachers', 'classes'),
  complaints: changesOften('students', 'parents', 'teachers'),
  diary: changesOften('classes', 'subjects', 'teachers'),
  homework: changesOften('classes', 'subjects', 'teachers'),
  calendar: changesOften('events'),
  // Calendar dates are events too.
  events: changesOften('calendar'),
  exams: changesOften('classes', 'subjects'),
  marks: changesOften('exams', 'students', 'enrollments', 'classes', 'subjects', 'teachers'),
  'marks-sheet': opened('marks', 'exams', 'students', 'enrollments', 'classes', 'subjects', 'teachers'),
  fees: changesOften('students', 'enrollments', 'classes', 'academic-years'),
  'fee-payments': changesOften(),
  admissions: changesOften('students'),
  admission: opened('admissions', 'students'),
  careers: changesOften('teachers'),
  transport: changesOften('students', 'enrollments', 'photos'),
  documents: changesOften('students', 'templates'),
  templates: changesOften(),

  notifications: changesOften('announcements'),
  alerts: changesOften(),
  announcements: changesOften(),
  // A new message also creates a notification.
  messages: changesOften('notifications'),

  home: changesOften('students', 'teachers', 'attendance', 'fees', 'leave', 'complaints'),
  analytics: changesOften(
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
  reports: changesOften(),
  'teacher-performance': changesOften('teachers'),

  institute: changesRarely(),
  // The dialog for deleting a role shows how many logins use it.
  permissions: opened('teachers', 'accounts'),
  accounts: changesRarely('permissions', 'students', 'parents', 'teachers'),
  storage: changesOften('photos', 'documents'),
}

/** The module of a key; undefined for the few queries without an institute. */
const moduleOf = ([, , root]: AdminQueryKey) => MODULES[root as AdminQueryRoot] as AdminModule | undefined

export const freshMsOf = (queryKey: AdminQueryKey) => moduleOf(queryKey)?.freshMs ?? changesRarely().freshMs

/** Whether the query's answer contains any of the changed records. */
export function showsChanges(queryKey: AdminQueryKey, changes: readonly AdminQueryRoot[]): boolean {
  const root = queryKey[2]
  return changes.some((changed) => changed === root || moduleOf(queryKey)?.shows.includes(changed))
}
