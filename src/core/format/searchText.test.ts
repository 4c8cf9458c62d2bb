import { expect, test } from 'vitest'
import { requestedWord, searchFor } from './searchText.ts'

test.each([
  ['9000001234', '+91 90000 01234', true],
  ['+91 90000-01234', '9000001234', true],
  ['00 012', '+91 90000 01234', true],
  ['9000001235', '+91 90000 01234', false],
  ['Anil  Rao\n', 'anil rao', true],
  ['anil rao', 'Anil  Rao', true],
  ['rao anil', 'Anil Rao', true],
  ['rao anita', 'Anil Rao', false],
  // Keyboards write a letter with a dot below as one character or as two.
  ['\u095Eातिमा', '\u092B\u093Cातिमा', true],
  ['\u092B\u093Cातिमा', '\u095Eातिमा', true],
  ['७-b', 'Class 7-B', true],
  ['9000001234', '९०००० ०१२३४', true],
  // Only phone numbers are compared by their digits.
  ['1-0', 'Class 10', false],
  ['-', '90000 01234', false],
  ['', 'Anil Rao', true],
  [' ', null, true],
  ['rao', null, false],
  // A class is found in any notation.
  ['7-B', 'Class 7-B', true],
  ['7b', 'Class 7 · Sec B', true],
  ['class 7 b', '7-B', true],
  ['7 b', 'Class 7-B', true],
  ['7 b', 'Class 7-A', false],
  ['7 bose', 'Asha Bose, Class 7-A', true],
  ['Class 7-B', 'Class 7-B', true],
  ['Class 7 · B', 'Class 7 · Sec B', true],
  ['class 7 sec b', 'Class 7-B', true],
  ['7 section b', 'Class 7 · Sec A', false],
  ['5 sec rose', 'Class 5-ROSE', true],
  ['7 sec', 'Class 7 · Sec B', true],
  ['sec b', 'Class 7 · Sec B', true],
  ['mpc 1st year sec b', 'MPC · 1st Year · Sec B', true],
  ['sec', 'Secretary', true],
  ['7-B', 'Class 7-A', false],
  ['7-B', 'Class 17-B', false],
  ['Class 1', 'Class 10-A', false],
  ['Class 1', 'Class 1-A', true],
  ['class', 'Class 1-A', true],
  ['5-rose', 'Class 5-ROSE', true],
  ['lkg · a', 'LKG-A', true],
])('"%s" finds "%s": %s', (typed, text, isFound) => {
  expect(searchFor(typed)([text])).toBe(isFound)
})

test.each([
  ['rao anil', 'anil'],
  ['+91 90000 01234', '+91 90000 01234'],
  // The part that is the same in older records, whichever way their letters are written.
  ['\u095Eातिमा', 'ातिमा'],
  ['\u092B\u093Cातिमा', 'ातिमा'],
  ['\u095E', undefined],
])('for "%s", the service is asked for "%s"', (typed, word) => {
  expect(requestedWord(typed)).toBe(word)
})

test('words are found in different texts of a record', () => {
  const isFound = searchFor('7-b rao')
  expect(isFound(['Anil Rao', 'Class 7-B'])).toBe(true)
  expect(isFound(['Anil Rao', 'Class 8-B'])).toBe(false)
})
