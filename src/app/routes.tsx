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
import type { PagePath } from '../core/pages/adminPages.ts'
import { LoadingPlaceholder } from '../shell/loading/LoadingPlaceholder.tsx'
import { RouteErrorPage } from '../shell/loading/RouteErrorPage.tsx'
import { RootLayout } from './RootLayout.tsx'
import { searchRules } from './searchRules.ts'
import { HomePage, NotFoundPage, userPage } from './signedInParts.ts'
import { startPageData } from './startPageData.ts'
import { visitorPages } from './visitorPages.ts'

const rootRoute = createRootRoute({
  component: RootLayout,
  beforeLoad: startPageData,
  notFoundComponent: NotFoundPage,
  errorComponent: RouteErrorPage,
})

// Returns the `head` function of a route with this document title. The title of the deepest route is used.
const titled = (name: string) => () => ({ meta: [{ title: `${name} — Tavrin Admin` }] })
const namedById = ({ params }: { params: { id: string } }) => titled(params.id)()

/**
 * Returns a function that creates page routes below `parent`. Without `validateSearch`, a page gets the search values
 * as the router has parsed them.
 */
const pagesOf =
  <Parent extends AnyRoute>(parent: Parent) =>
  <const Path extends string, SearchRule = typeof searchRules.any>(
    path: Path,
    head: typeof namedById | ReturnType<typeof titled>,
    component: RouteComponent,
    validateSearch: Constrain<SearchRule, AnyValidator, DefaultValidator> = searchRules.any as never,
  ) =>
    createRoute({
      getParentRoute: () => parent,
      path,
      head: head as ReturnType<typeof titled>,
      validateSearch,
      component,
    })

const page = pagesOf(rootRoute)

const index = page('/', titled('Home'), HomePage)

const classes = createRoute({ getParentRoute: () => rootRoute, path: '/classes', component: Outlet })
const classesIndex = pagesOf(classes)('/', titled('Classes'), userPage('classes.index'))
const classesId = pagesOf(classes)('/$id', namedById, userPage('classes._id'))

const parents = createRoute({ getParentRoute: () => rootRoute, path: '/parents', component: Outlet })
const parentsIndex = pagesOf(parents)('/', titled('Parents'), userPage('parents.index'))
const parentsId = pagesOf(parents)('/$id', namedById, userPage('parents._id'))

const students = createRoute({ getParentRoute: () => rootRoute, path: '/students', component: Outlet })
const studentsIndex = pagesOf(students)('/', titled('Students'), userPage('students.index'))
const studentsId = pagesOf(students)('/$id', namedById, userPage('students._id'))

const subjects = createRoute({ getParentRoute: () => rootRoute, path: '/subjects', component: Outlet })
const subjectsIndex = pagesOf(subjects)('/', titled('Subjects'), userPage('subjects.index'))
const subjectsId = pagesOf(subjects)('/$id', namedById, userPage('subjects._id'))

const academicManagement = page(
  '/academic-management',
  titled('Academics'),
  userPage('academic-management'),
  searchRules.academicManagement,
)
const accounts = page('/accounts', titled('Accounts'), userPage('accounts'))
const admissions = page('/admissions', titled('Admissions'), userPage('admissions'))
const alerts = page('/alerts', titled('Alerts'), userPage('alerts'))
const analytics = createRoute({
  getParentRoute: () => rootRoute,
  path: '/analytics',
  head: titled('Analytics'),
  validateSearch: searchRules.any,
  component: userPage('analytics'),
  pendingComponent: () => <LoadingPlaceholder label="Loading analytics…" />,
})
const announcements = page('/announcements', titled('Announcements'), userPage('announcements'))
const attendance = createRoute({
  getParentRoute: () => rootRoute,
  path: '/attendance',
  head: titled('Attendance Reports'),
  validateSearch: searchRules.attendance,
  component: userPage('attendance'),
  pendingComponent: () => <LoadingPlaceholder label="Loading attendance…" />,
})
const calendar = page('/calendar', titled('Calendar'), userPage('calendar'))
const careers = page('/careers', titled('Careers'), userPage('careers'))
const complaints = page('/complaints', titled('Complaints'), userPage('complaints'))
const cookies = page('/cookies', titled('Cookie Policy'), visitorPages.cookies)
const diary = page('/diary', titled('Diary'), userPage('diary'))
const documents = page('/documents', titled('Documents'), userPage('documents'), searchRules.documents)
const enrollments = page('/enrollments', titled('Enrollments'), userPage('enrollments'), searchRules.enrollments)
const events = page('/events', titled('Events'), userPage('events'))
const exams = page('/exams', titled('Exams'), userPage('exams'))
const fees = page('/fees', titled('Fees'), userPage('fees'), searchRules.fees)
const forgotPassword = page('/forgot-password', titled('Forgot Password'), visitorPages['forgot-password'])
const forgotPin = page('/forgot-pin', titled('Forgot PIN'), visitorPages['forgot-pin'])
const homework = page('/homework', titled('Homework'), userPage('homework'))
const institute = page('/institute', titled('Institute'), userPage('institute'))
const instituteSetup = page('/institute-setup', titled('Institute Profile Setup'), visitorPages['institute-setup'])
const leave = page('/leave', titled('Leave'), userPage('leave'))
const login = page('/login', titled('Login'), visitorPages.login)
const marks = page('/marks', titled('Marks'), userPage('marks'))
const messages = page('/messages', titled('Messages'), userPage('messages'))
const modules = page('/modules', titled('Modules'), userPage('modules'))
const notifications = page(
  '/notifications',
  titled('Notification Center'),
  userPage('notifications'),
  searchRules.notifications,
)
const pendingVerification = page(
  '/pending-verification',
  titled('Application Under Review'),
  visitorPages['pending-verification'],
)
const permissions = page('/permissions', titled('Roles'), userPage('permissions'))
const photos = page('/photos', titled('Photos'), userPage('photos'))
const privacy = page('/privacy', titled('Privacy Policy'), visitorPages.privacy)
const profileSettings = page('/profile-settings', titled('Profile Settings'), userPage('profile-settings'))
const reports = page('/reports', titled('Reports'), userPage('reports'))
const settings = page('/settings', titled('Institute Settings'), userPage('settings'))
const setup = page('/setup', titled('Setup'), userPage('setup'))
const signup = page('/signup', titled('Register Institute'), visitorPages.signup)
const splash = page('/splash', () => ({ meta: [{ title: 'Tavrin Admin' }] }), visitorPages.splash)
const storage = page('/storage', titled('Storage'), userPage('storage'))
const studentAttendance = page('/student-attendance', titled('Attendance'), userPage('student-attendance'))
const teacherAttendance = page('/teacher-attendance', titled('Teacher Attendance'), userPage('teacher-attendance'))
const teacherPerformance = page('/teacher-performance', titled('Performance'), userPage('teacher-performance'))
const teachers = page('/teachers', titled('Teachers'), userPage('teachers'))
const templates = page('/templates', titled('Certificates'), userPage('templates'), searchRules.templates)
const terms = page('/terms', titled('Terms & Conditions'), visitorPages.terms)
const timetable = page('/timetable', titled('Timetable'), userPage('timetable'), searchRules.timetable)
const transport = page('/transport', titled('Transport'), userPage('transport'), searchRules.transport)
const verifyEmailOtp = page('/verify-email-otp', titled('Verify Email'), visitorPages['verify-email-otp'])
const verifyMobileOtp = page('/verify-mobile-otp', titled('Verify Mobile'), visitorPages['verify-mobile-otp'])
const welcome = page('/welcome', titled('Welcome'), visitorPages.welcome)

const userRoutes = [
  index,
  academicManagement,
  accounts,
  admissions,
  alerts,
  analytics,
  announcements,
  attendance,
  calendar,
  careers,
  classes.addChildren([classesIndex, classesId]),
  complaints,
  diary,
  documents,
  enrollments,
  events,
  exams,
  fees,
  homework,
  institute,
  leave,
  marks,
  messages,
  modules,
  notifications,
  parents.addChildren([parentsIndex, parentsId]),
  permissions,
  photos,
  profileSettings,
  reports,
  settings,
  setup,
  storage,
  studentAttendance,
  students.addChildren([studentsIndex, studentsId]),
  subjects.addChildren([subjectsIndex, subjectsId]),
  teacherAttendance,
  teacherPerformance,
  teachers,
  templates,
  timetable,
  transport,
]

type PathWithoutRoute = Exclude<PagePath, (typeof userRoutes)[number]['fullPath']>

export const routeTree = rootRoute.addChildren([
  // A page in `adminPages.ts` that has no route yet causes a type error here, which names its path.
  ...(userRoutes satisfies [PathWithoutRoute] extends [never] ? AnyRoute[] : PathWithoutRoute),
  cookies,
  forgotPassword,
  forgotPin,
  instituteSetup,
  login,
  pendingVerification,
  privacy,
  signup,
  splash,
  terms,
  verifyEmailOtp,
  verifyMobileOtp,
  welcome,
])
