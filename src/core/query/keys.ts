const ADMIN_QUERY_SCOPE = 'admin'

export const adminQueryRoots = {
  students: 'students',
  student: 'student',
  teachers: 'teachers',
  teacher: 'teacher',
  photos: 'photos',
  classes: 'classes',
  classSection: 'class-section',
  subjects: 'subjects',
  subject: 'subject',
  fees: 'fees',
  feePayments: 'fee-payments',
  attendance: 'attendance',
  teacherAttendance: 'teacher-attendance',
  timetable: 'timetable',
  marks: 'marks',
  marksSheet: 'marks-sheet',
  exams: 'exams',
  homework: 'homework',
  parents: 'parents',
  parent: 'parent',
  transport: 'transport',
  analytics: 'analytics',
  documents: 'documents',
  events: 'events',
  announcements: 'announcements',
  complaints: 'complaints',
  notifications: 'notifications',
  diary: 'diary',
  leave: 'leave',
  messages: 'messages',
  calendar: 'calendar',
  admissions: 'admissions',
  admission: 'admission',
  careers: 'careers',
  catalog: 'catalog',
  home: 'home',
  enrollments: 'enrollments',
  academicYears: 'academic-years',
  retention: 'retention',
  transfers: 'transfers',
  permissions: 'permissions',
  accounts: 'accounts',
  institute: 'institute',
  storage: 'storage',
  reports: 'reports',
  alerts: 'alerts',
  templates: 'templates',
  teacherPerformance: 'teacher-performance',
} as const

export type AdminQueryRoot = (typeof adminQueryRoots)[keyof typeof adminQueryRoots]

/** ["admin", institute id, root, …parameters] */
export type AdminQueryKey = readonly [typeof ADMIN_QUERY_SCOPE, ...unknown[]]

/** A missing id becomes "_" in the key. Such a query is disabled, see `instituteEnabled`. */
type MaybeId = string | null | undefined
const idPart = (id: MaybeId) => id || '_'

/**
 * Makes the function for the keys of one root, such as "students". A key without parameters is the prefix of all
 * queries of its root.
 */
const scoped =
  (root: AdminQueryRoot) =>
  (institute: MaybeId, ...parameters: unknown[]): AdminQueryKey => [
    ADMIN_QUERY_SCOPE,
    idPart(institute),
    root,
    ...parameters,
  ]

const filtered =
  (root: AdminQueryRoot) =>
  (institute: MaybeId, filters: object = {}, ...more: unknown[]): AdminQueryKey =>
    scoped(root)(institute, filters, ...more)

const record =
  (root: AdminQueryRoot) =>
  (institute: MaybeId, id: MaybeId): AdminQueryKey =>
    scoped(root)(institute, idPart(id))

const view =
  (root: AdminQueryRoot, standard: string) =>
  (institute: MaybeId, part: string = standard, ...more: unknown[]): AdminQueryKey =>
    scoped(root)(institute, part, ...more)

const photos = scoped('photos')
const catalog = scoped('catalog')
const home = scoped('home')

export const adminQueryKeys = {
  students: filtered('students'),
  student: record('student'),
  studentGuardians: (institute: MaybeId, studentId: MaybeId) =>
    scoped('student')(institute, idPart(studentId), 'guardians'),
  teachers: filtered('teachers'),
  teacher: record('teacher'),
  photosTeachers: (institute: MaybeId, q = '') => photos(institute, 'teachers', q),
  photosDrivers: (institute: MaybeId, q = '') => photos(institute, 'drivers', q),
  photosStudents: (institute: MaybeId, classId: string, sectionId: string, q = '') =>
    photos(institute, 'students', classId, sectionId, q),
  /** The only key without an institute, because the photo URL belongs to the person. */
  photosSignedUrl: (kind: string, personId: string): AdminQueryKey => [
    ADMIN_QUERY_SCOPE,
    'photos',
    'signed-url',
    kind,
    personId,
  ],
  classes: scoped('classes'),
  classSection: record('class-section'),
  sectionStudents: (institute: MaybeId, sectionId: MaybeId) =>
    scoped('class-section')(institute, idPart(sectionId), 'students'),
  sectionTeachers: (institute: MaybeId, sectionId: MaybeId) =>
    scoped('class-section')(institute, idPart(sectionId), 'teachers'),
  sectionAssignments: (institute: MaybeId, sectionId: MaybeId) =>
    scoped('class-section')(institute, idPart(sectionId), 'assignments'),
  subjects: scoped('subjects'),
  subject: record('subject'),
  fees: view('fees', '_'),
  feePayments: scoped('fee-payments'),
  attendance: scoped('attendance'),
  teacherAttendance: scoped('teacher-attendance'),
  timetable: scoped('timetable'),
  marks: scoped('marks'),
  marksSheet: record('marks-sheet'),
  exams: scoped('exams'),
  homework: scoped('homework'),
  parents: scoped('parents'),
  parent: record('parent'),
  transport: scoped('transport'),
  analytics: scoped('analytics'),
  documents: view('documents', 'hub'),
  events: scoped('events'),
  announcements: scoped('announcements'),
  complaints: scoped('complaints'),
  notifications: scoped('notifications'),
  diary: scoped('diary'),
  leave: scoped('leave'),
  messages: scoped('messages'),
  calendar: scoped('calendar'),
  admissions: view('admissions', 'list'),
  admission: record('admission'),
  admissionDocuments: (institute: MaybeId, applicationId: MaybeId) =>
    scoped('admission')(institute, idPart(applicationId), 'documents'),
  careers: view('careers', 'list'),
  catalogClasses: (institute: MaybeId) => catalog(institute, 'classes'),
  catalogSubjects: (institute: MaybeId) => catalog(institute, 'subjects'),
  catalogAssignments: (institute: MaybeId) => catalog(institute, 'assignments'),
  catalogYears: (institute: MaybeId) => catalog(institute, 'years'),
  homeSummary: (institute: MaybeId) => home(institute, 'summary'),
  homeWidgets: (institute: MaybeId, dayKey: string) => home(institute, 'widgets', dayKey),
  homeBirthdays: (institute: MaybeId, dayKey: string) => home(institute, 'birthdays', dayKey),
  enrollments: filtered('enrollments'),
  academicYears: scoped('academic-years'),
  retention: scoped('retention'),
  transfers: scoped('transfers'),
  permissions: scoped('permissions'),
  accounts: filtered('accounts'),
  instituteProfile: scoped('institute'),
  storage: scoped('storage'),
  reports: scoped('reports'),
  alerts: scoped('alerts'),
  templates: scoped('templates'),
  teacherPerformance: scoped('teacher-performance'),
}

export const adminScopePrefix = (): AdminQueryKey => [ADMIN_QUERY_SCOPE]
export const adminInstitutePrefix = (institute: string): AdminQueryKey => [ADMIN_QUERY_SCOPE, institute]
export const adminModulePrefix = (institute: string, root: AdminQueryRoot): AdminQueryKey => [
  ADMIN_QUERY_SCOPE,
  institute,
  root,
]

const RECORD_ROOTS = new Set<unknown>([
  'student',
  'teacher',
  'parent',
  'class-section',
  'subject',
  'marks-sheet',
  'admission',
])

/**
 * Whether data of one key may be shown while another loads: yes for other filters of the same list, never for another
 * institute or record.
 */
export function sharesSubject(previous: AdminQueryKey, next: AdminQueryKey): boolean {
  const [, institute, root, id] = next
  return previous[1] === institute && previous[2] === root && (!RECORD_ROOTS.has(root) || previous[3] === id)
}
