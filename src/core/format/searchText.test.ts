import { expect, test } from 'vitest'
import { searchFor } from './searchText.ts'

test.each([
  ['9000001234', '+91 90000 01234', true],
  ['+91 90000-01234', '9000001234', true],
  ['00 012', '+91 90000 01234', true],
  ['9000001235', '+91 90000 01234', false],
  ['Anil  Rao\n', 'anil rao', true],
  ['anil rao', 'Anil  Rao', true],
  // Only numbers are compared by their digits.
  ['1-0', 'Class 10', false],
  ['-', '90000 01234', false],
  ['', 'Anil Rao', true],
  [' ', null, true],
  ['rao', null, false],
])('"%s" finds "%s": %s', (typed, text, isFound) => {
  expect(searchFor(typed)([text])).toBe(isFound)
})
