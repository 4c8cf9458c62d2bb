/*
 * Checks that `nearestRoute` picks the longest matching route, ignores a trailing slash and
 * matches whole segments only, so /studentsx finds nothing.
 */
import { expect, test } from 'vitest'
import { nearestRoute } from './paths.ts'

const routes = ['/', '/students', '/students/import', '/attendance']

test.each([
  ['/', '/'],
  ['/students', '/students'],
  ['/students/', '/students'],
  ['/students/9', '/students'],
  ['/students/import/7', '/students/import'],
  ['/studentsx', undefined],
  ['/student-attendance', undefined],
])('%s belongs to %s', (path, route) => {
  expect(nearestRoute(path, routes)).toBe(route)
})
