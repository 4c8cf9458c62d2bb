import { expect, test } from 'vitest'
import { adjacentModulePath, navigationDirection } from './moduleRow.ts'

const people = ['/students', '/teachers', '/photos', '/parents', '/accounts']
const intelligence = ['/', '/analytics']

test.each([
  ['to a later module', '/students', '/photos', people, 'forward'],
  ['to an earlier module', '/accounts', '/teachers', people, 'back'],
  ['within one module', '/students', '/students/9', people, 'none'],
  ['from a page of another row', '/fees', '/students', people, 'forward'],
  ['from the first module to the settings', '/', '/settings', intelligence, 'back'],
  ['from the settings to the first module', '/settings', '/', intelligence, 'forward'],
  ['in a row of one', '/fees', '/students', ['/students'], 'forward'],
])('direction %s', (_, from, to, row, direction) => {
  expect(navigationDirection(from, to, row)).toBe(direction)
})

test.each([
  ['next', '/teachers', 1, '/photos'],
  ['previous from a page below the module', '/teachers/7', -1, '/students'],
  ['before the first', '/students', -1, null],
  ['after the last', '/accounts', 1, null],
  ['off the row', '/studentsx', 1, null],
] as const)('neighbour: %s', (_, path, step, neighbour) => {
  expect(adjacentModulePath(path, people, step)).toBe(neighbour)
})
