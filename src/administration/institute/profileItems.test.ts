import { expect, test } from 'vitest'
import { instituteInitials } from './profileItems.ts'

test.each([
  ['   ', 'IN'],
  ['Riverside', 'RI'],
  [' Green  Valley High', 'GV'],
])('"%s" is shown as %s', (name, initials) => {
  expect(instituteInitials(name)).toBe(initials)
})
