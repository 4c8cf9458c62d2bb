import { createRootRoute, createRoute, Outlet, type RouteComponent } from '@tanstack/react-router'
import { pageTitleFor } from '../core/pageLabels.ts'
import { LoadingPlaceholder } from '../shell/LoadingPlaceholder.tsx'
import { NotFoundPage } from '../shell/NotFoundPage.tsx'
import { RouteErrorPage } from '../shell/RouteErrorPage.tsx'
import { startPageData } from './pageData.ts'
import { pages } from './pages.ts'
import { RootLayout } from './RootLayout.tsx'
import { searchRules } from './searchRules.ts'

const rootRoute = createRootRoute({
  component: RootLayout,
  beforeLoad: startPageData,
  notFoundComponent: NotFoundPage,
  errorComponent: RouteErrorPage,
})

// Titles. The deepest route that has one names the document.
const titled = (name: string) => () => ({ meta: [{ title: `${name} — Tavrin Admin` }] })
const labelled = ({ match }: { match: { pathname: string } }) => ({ meta: [{ title: pageTitleFor(match.pathname) }] })
const namedById = ({ params }: { params: { id: string } }) => titled(params.id)()

/** A page below the root that keeps its search values as the router parsed them. */
const page = <const Path extends string>(
  path: Path,
  head: typeof labelled | ReturnType<typeof titled>,
  component: RouteComponent,
) => createRoute({ getParentRoute: () => rootRoute, path, head, validateSearch: searchRules.any, component })

const index = page('/', titled('Home'), pages.index)

const classes = createRoute({ getParentRoute: () => rootRoute, path: '/classes', component: Outlet })
const classesIndex = createRoute({
  getParentRoute: () => classes,
  path: '/',
  head: titled('Classes'),
  validateSearch: searchRules.any,
  component: pages['classes.index'],
})
const classesId = createRoute({
  getParentRoute: () => classes,
  path: '/$id',
  head: namedById,
  validateSearch: searchRules.any,
  component: pages['classes._id'],
})

const parents = createRoute({ getParentRoute: () => rootRoute, path: '/parents', component: Outlet })
const parentsIndex = createRoute({
  getParentRoute: () => parents,
  path: '/',
  head: titled('Parents'),
  validateSearch: searchRules.any,
  component: pages['parents.index'],
})
const parentsId = createRoute({
  getParentRoute: () => parents,
  path: '/$id',
  head: namedById,
  validateSearch: searchRules.any,
  component: pages['parents._id'],
})

const students = createRoute({ getParentRoute: () => rootRoute, path: '/students', component: Outlet })
const studentsIndex = createRoute({
  getParentRoute: () => students,
  path: '/',
  head: titled('Students'),
  validateSearch: searchRules.any,
  component: pages['students.index'],
})
const studentsId = createRoute({
  getParentRoute: () => students,
  path: '/$id',
  head: namedById,
  validateSearch: searchRules.any,
  component: pages['students._id'],
})

const subjects = page('/subjects', titled('Subjects'), pages.subjects)
const subjectsId = createRoute({
  getParentRoute: () => subjects,
  path: '/$id',
  head: namedById,
  validateSearch: searchRules.any,
  component: pages['subjects._id'],
})

const academicManagement = createRoute({
  getParentRoute: () => rootRoute,
  path: '/academic-management',
  head: labelled,
  validateSearch: searchRules.academicManagement,
  component: pages['academic-management'],
})
const accounts = page('/accounts', labelled, pages.accounts)
const admissions = page('/admissions', titled('Admissions'), pages.admissions)
const alerts = page('/alerts', titled('Alerts'), pages.alerts)
const analytics = createRoute({
  getParentRoute: () => rootRoute,
  path: '/analytics',
  head: titled('Analytics'),
  validateSearch: searchRules.any,
  component: pages.analytics,
  pendingComponent: () => <LoadingPlaceholder label="Loading analytics…" />,
})
const announcements = page('/announcements', titled('Announcements'), pages.announcements)
const attendance = createRoute({
  getParentRoute: () => rootRoute,
  path: '/attendance',
  head: labelled,
  validateSearch: searchRules.attendance,
  component: pages.attendance,
  pendingComponent: () => <LoadingPlaceholder label="Loading attendance…" />,
})
const calendar = page('/calendar', labelled, pages.calendar)
const careers = page('/careers', titled('Careers'), pages.careers)
const complaints = page('/complaints', titled('Complaints'), pages.complaints)
const cookies = page('/cookies', titled('Cookie Policy'), pages.cookies)
const diary = page('/diary', labelled, pages.diary)
const documents = createRoute({
  getParentRoute: () => rootRoute,
  path: '/documents',
  head: labelled,
  validateSearch: searchRules.documents,
  component: pages.documents,
})
const enrollments = createRoute({
  getParentRoute: () => rootRoute,
  path: '/enrollments',
  head: labelled,
  validateSearch: searchRules.enrollments,
  component: pages.enrollments,
})
const events = page('/events', labelled, pages.events)
const exams = page('/exams', titled('Exams'), pages.exams)
const fees = createRoute({
  getParentRoute: () => rootRoute,
  path: '/fees',
  head: titled('Fees'),
  validateSearch: searchRules.fees,
  component: pages.fees,
})
const forgotPassword = page('/forgot-password', titled('Forgot Password'), pages['forgot-password'])
const forgotPin = page('/forgot-pin', titled('Forgot PIN'), pages['forgot-pin'])
const homework = page('/homework', labelled, pages.homework)
const institute = page('/institute', labelled, pages.institute)
const instituteSetup = page('/institute-setup', titled('Institute Profile Setup'), pages['institute-setup'])
const leave = page('/leave', labelled, pages.leave)
const login = page('/login', titled('Login'), pages.login)
const marks = page('/marks', titled('Marks'), pages.marks)
const messages = page('/messages', titled('Messages'), pages.messages)
const modules = page('/modules', labelled, pages.modules)
const notifications = createRoute({
  getParentRoute: () => rootRoute,
  path: '/notifications',
  head: titled('Notification Center'),
  validateSearch: searchRules.notifications,
  component: pages.notifications,
})
const pendingVerification = page(
  '/pending-verification',
  titled('Application Under Review'),
  pages['pending-verification'],
)
const permissions = page('/permissions', labelled, pages.permissions)
const photos = page('/photos', labelled, pages.photos)
const privacy = page('/privacy', titled('Privacy Policy'), pages.privacy)
const profileSettings = page('/profile-settings', labelled, pages['profile-settings'])
const reports = page('/reports', labelled, pages.reports)
const settings = page('/settings', labelled, pages.settings)
const setup = page('/setup', labelled, pages.setup)
const signup = page('/signup', titled('Register Institute'), pages.signup)
const splash = page('/splash', () => ({ meta: [{ title: 'Tavrin Admin' }] }), pages.splash)
const storage = page('/storage', labelled, pages.storage)
const studentAttendance = page('/student-attendance', labelled, pages['student-attendance'])
const teacherAttendance = page('/teacher-attendance', titled('Teacher Attendance'), pages['teacher-attendance'])
const teacherPerformance = page('/teacher-performance', labelled, pages['teacher-performance'])
const teachers = page('/teachers', titled('Teachers'), pages.teachers)
const templates = createRoute({
  getParentRoute: () => rootRoute,
  path: '/templates',
  head: titled('Certificates'),
  validateSearch: searchRules.templates,
  component: pages.templates,
})
const terms = page('/terms', titled('Terms & Conditions'), pages.terms)
const timetable = createRoute({
  getParentRoute: () => rootRoute,
  path: '/timetable',
  head: titled('Timetable'),
  validateSearch: searchRules.timetable,
  component: pages.timetable,
})
const transport = createRoute({
  getParentRoute: () => rootRoute,
  path: '/transport',
  head: titled('Transport'),
  validateSearch: searchRules.transport,
  component: pages.transport,
})
const verifyEmailOtp = page('/verify-email-otp', titled('Verify Email'), pages['verify-email-otp'])
const verifyMobileOtp = page('/verify-mobile-otp', titled('Verify Mobile'), pages['verify-mobile-otp'])
const welcome = page('/welcome', titled('Welcome'), pages.welcome)

export const routeTree = rootRoute.addChildren([
  index,
  classes.addChildren([classesIndex, classesId]),
  parents.addChildren([parentsIndex, parentsId]),
  students.addChildren([studentsIndex, studentsId]),
  subjects.addChildren([subjectsId]),
  academicManagement,
  accounts,
  admissions,
  alerts,
  analytics,
  announcements,
  attendance,
  calendar,
  careers,
  complaints,
  cookies,
  diary,
  documents,
  enrollments,
  events,
  exams,
  fees,
  forgotPassword,
  forgotPin,
  homework,
  institute,
  instituteSetup,
  leave,
  login,
  marks,
  messages,
  modules,
  notifications,
  pendingVerification,
  permissions,
  photos,
  privacy,
  profileSettings,
  reports,
  settings,
  setup,
  signup,
  splash,
  storage,
  studentAttendance,
  teacherAttendance,
  teacherPerformance,
  teachers,
  templates,
  terms,
  timetable,
  transport,
  verifyEmailOtp,
  verifyMobileOtp,
  welcome,
])
