import { expect, test } from 'vitest'
import { searchRules } from './searchRules.ts'

test.each([
  ['transport', { view: 'pending' }, { view: 'reviews' }],
  ['fees', { view: 'initialize', academicYearId: 'a' }, { view: 'class-fees', academicYearId: 'a' }],
  ['attendance', { view: '' }, {}],
  ['attendance', { view: 'nonsense' }, { view: 'monitor' }],
  ['notifications', { tab: 'Inbox' }, {}],
  ['enrollments', { sectionId: '  ', academicYearId: ' a ' }, { academicYearId: 'a' }],
  ['enrollments', { sectionId: 12345 }, {}],
  ['timetable', { openCreate: 'false', id: 0, createGrade: 10 }, { createGrade: 10 }],
  ['timetable', { openCreate: 'true' }, { openCreate: true }],
  ['templates', { view: 'verify', templateId: 'x' }, { view: 'published', templateId: 'x' }],
] as const)('the address of %s with %o gives the page %o', (route, search, expected) => {
  const rule = searchRules[route] as (search: object) => object
  expect(rule(search)).toEqual(expected)
})
