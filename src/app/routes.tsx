import {
  type AnyRoute,
  type AnyValidator,
  type Constrain,
  createRootRoute,
  createRoute,
  type DefaultValidator,
  Outlet,
  type RouteComponent,
} from '@tanstack/react-router'
import { pageTitleFor } from '../core/pageLabels.ts'
import { LoadingPlaceholder } from '../shell/LoadingPlaceholder.tsx'
import { NotFoundPage } from '../shell/NotFoundPage.tsx'
import { RouteErrorPage } from '../shell/RouteErrorPage.tsx'
import { pages } from './pages.ts'
import { RootLayout } from './RootLayout.tsx'
import { searchRules } from './searchRules.ts'
import { startPageData } from './startPageData.ts'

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

/** Makes pages below a route. Without a rule of its own, a page keeps its search values as the router parsed them. */
const pagesOf =
  <Parent extends AnyRoute>(parent: Parent) =>
  <const Path extends string, SearchRule = typeof searchRules.any>(
    path: Path,
    head: typeof labelled | typeof namedById | ReturnType<typeof titled>,
    component: RouteComponent,
    validateSearch: Constrain<SearchRule, AnyValidator, DefaultValidator> = searchRules.any as never,
  ) =>
    createRoute({ getParentRoute: () => parent, path, head: head as typeof labelled, validateSearch, component })

const page = pagesOf(rootRoute)

const index = page('/', titled('Home'), pages.index)

const classes = createRoute({ getParentRoute: () => rootRoute, path: '/classes', component: Outlet })
const classesIndex = pagesOf(classes)('/', titled('Classes'), pages['classes.index'])
const classesId = pagesOf(classes)('/$id', namedById, pages['classes._id'])

const parents = createRoute({ getParentRoute: () => rootRoute, path: '/parents', component: Outlet })
const parentsIndex = pagesOf(parents)('/', titled('Parents'), pages['parents.index'])
const parentsId = pagesOf(parents)('/$id', namedById, pages['parents._id'])

const students = createRoute({ getParentRoute: () => rootRoute, path: '/students', component: Outlet })
const studentsIndex = pagesOf(students)('/', titled('Students'), pages['students.index'])
const studentsId = pagesOf(students)('/$id', namedById, pages['students._id'])

const subjects = createRoute({ getParentRoute: () => rootRoute, path: '/subjects', component: Outlet })
const subjectsIndex = pagesOf(subjects)('/', titled('Subjects'), pages['subjects.index'])
const subjectsId = pagesOf(subjects)('/$id', namedById, pages['subjects._id'])

const academicManagement = page(
  '/academic-management',
  labelled,
  pages['academic-management'],
  searchRules.academicManagement,
)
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
const documents = page('/documents', labelled, pages.documents, searchRules.documents)
const enrollments = page('/enrollments', labelled, pages.enrollments, searchRules.enrollments)
const events = page('/events', labelled, pages.events)
const exams = page('/exams', titled('Exams'), pages.exams)
const fees = page('/fees', titled('Fees'), pages.fees, searchRules.fees)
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
const notifications = page(
  '/notifications',
  titled('Notification Center'),
  pages.notifications,
  searchRules.notifications,
)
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
const templates = page('/templates', titled('Certificates'), pages.templates, searchRules.templates)
const terms = page('/terms', titled('Terms & Conditions'), pages.terms)
const timetable = page('/timetable', titled('Timetable'), pages.timetable, searchRules.timetable)
const transport = page('/transport', titled('Transport'), pages.transport, searchRules.transport)
const verifyEmailOtp = page('/verify-email-otp', titled('Verify Email'), pages['verify-email-otp'])
const verifyMobileOtp = page('/verify-mobile-otp', titled('Verify Mobile'), pages['verify-mobile-otp'])
const welcome = page('/welcome', titled('Welcome'), pages.welcome)

export const routeTree = rootRoute.addChildren([
  index,
  classes.addChildren([classesIndex, classesId]),
  parents.addChildren([parentsIndex, parentsId]),
  students.addChildren([studentsIndex, studentsId]),
  subjects.addChildren([subjectsIndex, subjectsId]),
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
