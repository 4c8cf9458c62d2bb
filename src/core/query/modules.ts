import { DAY_MS } from '../timing/durations.ts'
import type { AdminQueryKey, AdminQueryRoot } from './keys.ts'

interface AdminModule {
  /** Other modules whose records its answers contain. A change of these makes the answers stale. */
  shows: readonly AdminQueryRoot[]
  /** Up to this age, an answer is shown without a new request. */
  freshMs: number
}

/** Also the interval at which an open inbox is refetched. */
export const BUSY_FRESH_MS = 45_000
/** Long enough for data that was prefetched when the pointer was over the link. */
export const OPENED_FRESH_MS = 5000

/** For structure and directories, which change rarely. Only a write or a refresh refetches them. */
const steady = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: 7 * DAY_MS })
/** For data that colleagues change all day. */
const busy = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: BUSY_FRESH_MS })
/** For one record, which is opened to be edited. */
const opened = (...shows: AdminQueryRoot[]): AdminModule => ({ shows, freshMs: OPENED_FRESH_MS })

/**
 * Each module lists what its answers contain. Code that changes students does not need to know which modules show them.
 */
const MODULES: Record<AdminQueryRoot, AdminModule> = {
  students: steady('enrollments', 'classes', 'photos'),
  student: opened('students', 'enrollments', 'classes', 'parents', 'photos'),
  teachers: steady('photos'),
  teacher: opened('teachers', 'photos'),
  parents: steady('students'),
  parent: opened('parents', 'students', 'enrollments'),
  photos: steady('students', 'teachers', 'enrollments', 'transport'),
  enrollments: steady('students', 'classes'),

  // A new academic year must reach open pages soon: `AcademicYearLockSync` watches this query.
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
  // Calendar dates are events too.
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
  // A new message also creates a notification.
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
  // The dialog for deleting a role shows how many logins use it.
  permissions: opened('teachers', 'accounts'),
  accounts: steady('permissions', 'students', 'parents', 'teachers'),
  storage: busy('photos', 'documents'),
}

/** The module of a key; undefined for the few queries without an institute. */
const moduleOf = ([, , root]: AdminQueryKey) => MODULES[root as AdminQueryRoot] as AdminModule | undefined

export const freshMsOf = (queryKey: AdminQueryKey) => moduleOf(queryKey)?.freshMs ?? steady().freshMs

/** Whether the query's answer contains any of the changed records. */
export function showsChanges(queryKey: AdminQueryKey, changes: readonly AdminQueryRoot[]): boolean {
  const root = queryKey[2]
  return changes.some((changed) => changed === root || moduleOf(queryKey)?.shows.includes(changed))
}
