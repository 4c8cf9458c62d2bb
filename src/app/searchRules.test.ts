/*
 * Opens addresses in the real admin router and checks the search values that the matched page
 * receives, so both the router's parsing and the rule of the page take part.
 */
import { createMemoryHistory } from '@tanstack/react-router'
import { expect, test } from 'vitest'
import { createAdminRouter } from './router.ts'

test.each([
  ['/transport?view=pending', { view: 'reviews' }],
  ['/fees?view=initialize&academicYearId=a', { view: 'class-fees', academicYearId: 'a' }],
  ['/attendance?view=nonsense', { view: 'monitor' }],
  ['/attendance', {}],
  ['/notifications?tab=Inbox', {}],
  ['/enrollments?sectionId=++&academicYearId=+a+', { academicYearId: 'a' }],
  ['/enrollments?sectionId=12345', {}],
  ['/timetable?openCreate=false&id=0&createGrade=10', { createGrade: 10 }],
  ['/timetable?openCreate=true', { openCreate: true }],
  ['/templates?view=verify&templateId=x', { view: 'published', templateId: 'x' }],
])('the address %s gives its page %o', (address, expected) => {
  // The history in memory sets the address without touching the browser's own.
  const router = createAdminRouter()
  router.update({ ...router.options, history: createMemoryHistory({ initialEntries: [address] }) })
  // The last match is the page itself. `toEqual` ignores undefined properties, so a value that a
  // rule clears counts as absent.
  expect(router.matchRoutes(router.latestLocation).at(-1)!.search).toEqual(expected)
})
