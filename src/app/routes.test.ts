import { readFileSync } from 'node:fs'
import { createMemoryHistory } from '@tanstack/react-router'
import { expect, test } from 'vitest'
import { createAdminRouter } from './router.ts'

// People know the pages by these names from their tabs, bookmarks and histories.
const TITLES = {
  '/': 'Home',
  '/academic-management': 'Academics',
  '/accounts': 'Accounts',
  '/admissions': 'Admissions',
  '/alerts': 'Alerts',
  '/analytics': 'Analytics',
  '/announcements': 'Announcements',
  '/attendance': 'Attendance Reports',
  '/calendar': 'Calendar',
  '/careers': 'Careers',
  '/classes/': 'Classes',
  '/classes/$id': '7a52',
  '/complaints': 'Complaints',
  '/cookies': 'Cookie Policy',
  '/diary': 'Diary',
  '/documents': 'Documents',
  '/enrollments': 'Enrollments',
  '/events': 'Events',
  '/exams': 'Exams',
  '/fees': 'Fees',
  '/forgot-password': 'Forgot Password',
  '/forgot-pin': 'Forgot PIN',
  '/homework': 'Homework',
  '/institute': 'Institute',
  '/institute-setup': 'Institute Profile Setup',
  '/leave': 'Leave',
  '/login': 'Login',
  '/marks': 'Marks',
  '/messages': 'Messages',
  '/modules': 'Modules',
  '/notifications': 'Notification Center',
  '/parents/': 'Parents',
  '/parents/$id': '7a52',
  '/pending-verification': 'Application Under Review',
  '/permissions': 'Roles',
  '/photos': 'Photos',
  '/privacy': 'Privacy Policy',
  '/profile-settings': 'Profile Settings',
  '/reports': 'Reports',
  '/settings': 'Institute Settings',
  '/setup': 'Setup',
  '/signup': 'Register Institute',
  '/storage': 'Storage',
  '/student-attendance': 'Attendance',
  '/students/': 'Students',
  '/students/$id': '7a52',
  '/subjects': 'Subjects',
  '/subjects/$id': '7a52',
  '/teacher-attendance': 'Teacher Attendance',
  '/teacher-performance': 'Performance',
  '/teachers': 'Teachers',
  '/templates': 'Certificates',
  '/terms': 'Terms & Conditions',
  '/timetable': 'Timetable',
  '/transport': 'Transport',
  '/verify-email-otp': 'Verify Email',
  '/verify-mobile-otp': 'Verify Mobile',
  '/welcome': 'Welcome',
}
const LAYOUTS = ['/classes', '/parents', '/students']

interface TitledRoute {
  id: string
  options: { head?: (context: object) => { meta: { title: string }[] } }
}

test('all 62 routes have their titles', () => {
  const { __root__: _, ...routes } = createAdminRouter().routesById as Record<string, TitledRoute>
  const titles = Object.values(routes).map(({ id, options }) => {
    const context = { match: { pathname: id }, params: { id: '7a52' } }
    return [id, options.head?.(context).meta[0]?.title]
  })
  const expected = Object.entries(TITLES).map(([path, name]) => [path, `${name} — Tavrin Admin`])
  expect(titles).toHaveLength(62)
  expect(Object.fromEntries(titles)).toEqual(
    Object.fromEntries([...expected, ['/splash', 'Tavrin Admin'], ...LAYOUTS.map((path) => [path, undefined])]),
  )
})

test.each([
  ['/login/', '/login'],
  ['/Students/7aB2/', '/students/7aB2'],
  ['/', '/'],
])('the address %s means %s', (address, path) => {
  const router = createAdminRouter()
  router.update({ ...router.options, history: createMemoryHistory({ initialEntries: [address] }) })
  expect(router.latestLocation.pathname).toBe(path)
})

test('a page that is built has a file of its own, named after its route', () => {
  const source = readFileSync('src/app/pages.ts', 'utf8')
  const files = [...source.matchAll(/^ {2}'?([\w.-]+)'?: lazyPage\(\(\) => import\('\.\.\/\w+\/(.+)\.tsx'\)\)/gm)]
  expect(files.length).toBeGreaterThan(10)
  for (const [, page, file] of files) expect(file).toBe(page)
})
