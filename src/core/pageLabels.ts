/*
 * Maps page paths to the labels that users see. Each path takes its label from the table of module
 * names, so the wording is written once in this module. The list of known paths is derived from
 * the second table, and both functions hand it to `nearestRoute` to find the page that a path
 * belongs to. They differ in what they make of a path without a page: one answers false, the other
 * gives the path back.
 */
import { nearestRoute } from './paths.ts'

/** Names of the modules in navigation, headings and help texts. The document titles are in the route table. */
export const MODULE_LABELS = {
  home: 'Home',
  analytics: 'Analytics',
  students: 'Students',
  teachers: 'Teachers',
  photos: 'Photos',
  parents: 'Parents',
  accounts: 'Accounts',
  classes: 'Classes',
  enrollments: 'Enrollments',
  academics: 'Academics',
  subjects: 'Subjects',
  timetable: 'Timetable',
  attendance: 'Attendance',
  attendanceReports: 'Attendance Reports',
  staffAttendance: 'Staff Attendance',
  exams: 'Exams',
  marks: 'Marks',
  homework: 'Homework',
  diary: 'Diary',
  notifications: 'Notifications',
  messages: 'Messages',
  announcements: 'Announcements',
  alerts: 'Alerts',
  complaints: 'Complaints',
  roles: 'Roles',
  modules: 'Modules',
  storage: 'Storage',
  transport: 'Transport',
  leave: 'Leave',
  fees: 'Fees',
  admissions: 'Admissions',
  careers: 'Careers',
  certificates: 'Certificates',
  documents: 'Documents',
  calendar: 'Calendar',
  events: 'Events',
  reports: 'Reports',
  performance: 'Performance',
  settings: 'Institute Settings',
  profileSettings: 'Profile Settings',
  institute: 'Institute',
  setup: 'Setup',
} as const

/**
 * The keys decide which paths `isAdminPage` accepts, so a page without an entry here counts as
 * unknown. Path and module key often differ: '/student-attendance' is `attendance`, while
 * '/attendance' is `attendanceReports`.
 */
export const PAGE_LABELS_BY_PATH = {
  '/': MODULE_LABELS.home,
  '/analytics': MODULE_LABELS.analytics,
  '/students': MODULE_LABELS.students,
  '/teachers': MODULE_LABELS.teachers,
  '/photos': MODULE_LABELS.photos,
  '/parents': MODULE_LABELS.parents,
  '/accounts': MODULE_LABELS.accounts,
  '/classes': MODULE_LABELS.classes,
  '/enrollments': MODULE_LABELS.enrollments,
  '/academic-management': MODULE_LABELS.academics,
  '/subjects': MODULE_LABELS.subjects,
  '/timetable': MODULE_LABELS.timetable,
  '/student-attendance': MODULE_LABELS.attendance,
  '/attendance': MODULE_LABELS.attendanceReports,
  '/teacher-attendance': MODULE_LABELS.staffAttendance,
  '/exams': MODULE_LABELS.exams,
  '/marks': MODULE_LABELS.marks,
  '/homework': MODULE_LABELS.homework,
  '/diary': MODULE_LABELS.diary,
  '/notifications': MODULE_LABELS.notifications,
  '/messages': MODULE_LABELS.messages,
  '/announcements': MODULE_LABELS.announcements,
  '/alerts': MODULE_LABELS.alerts,
  '/complaints': MODULE_LABELS.complaints,
  '/permissions': MODULE_LABELS.roles,
  '/modules': MODULE_LABELS.modules,
  '/storage': MODULE_LABELS.storage,
  '/transport': MODULE_LABELS.transport,
  '/leave': MODULE_LABELS.leave,
  '/fees': MODULE_LABELS.fees,
  '/admissions': MODULE_LABELS.admissions,
  '/careers': MODULE_LABELS.careers,
  '/templates': MODULE_LABELS.certificates,
  '/documents': MODULE_LABELS.documents,
  '/calendar': MODULE_LABELS.calendar,
  '/events': MODULE_LABELS.events,
  '/reports': MODULE_LABELS.reports,
  '/teacher-performance': MODULE_LABELS.performance,
  '/settings': MODULE_LABELS.settings,
  '/profile-settings': MODULE_LABELS.profileSettings,
  '/institute': MODULE_LABELS.institute,
  '/setup': MODULE_LABELS.setup,
} as const

/**
 * Follows the keys of the table, so a new entry extends the type by itself.
 */
export type PagePath = keyof typeof PAGE_LABELS_BY_PATH

/**
 * `Object.keys` is typed as `string[]`. The cast holds because the table is a literal with no
 * other keys.
 */
const PAGE_PATHS = Object.keys(PAGE_LABELS_BY_PATH) as PagePath[]

/** Whether a path belongs to the signed-in application. False for public pages and unknown paths. */
export const isAdminPage = (path: string) => nearestRoute(path, PAGE_PATHS) !== undefined

/** The label of the page that a path belongs to, or the path itself when it is unknown. */
export function pageLabelFor(path: string): string {
  // One of the keys above, or undefined when no page fits.
  const page = nearestRoute(path, PAGE_PATHS)
  // Each key starts with '/', so none is an empty string and this test rules out undefined alone.
  // '/fees' gives 'Fees'.
  return page ? PAGE_LABELS_BY_PATH[page] : path
}
