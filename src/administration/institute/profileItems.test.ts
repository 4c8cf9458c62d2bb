import { expect, test } from 'vitest'
import { instituteInitials, withColleagues } from './profileItems.ts'

test.each([
  ['   ', 'IN'],
  ['Riverside', 'RI'],
  [' Green  Valley High', 'GV'],
])('"%s" is shown as %s', (name, initials) => {
  expect(instituteInitials(name)).toBe(initials)
})

test.each([
  ['both added one', ['a'], ['a', 'mine'], ['a', 'theirs'], ['a', 'mine', 'theirs']],
  ['each removed one', ['a', 'b', 'c'], ['b', 'c'], ['a', 'b'], ['b']],
  ['the saved item is mine, because only the response was lost', ['a'], ['a', 'mine'], ['a', 'mine'], ['a', 'mine']],
])('two edit a list: %s', (_, before, mine, theirs, joined) => {
  expect(withColleagues(before, mine, theirs)).toEqual(joined)
})

test('a section that both users changed appears once', () => {
  const section = (id: string, title: string) => ({ id, title })
  const before = [section('1', 'Labs'), section('2', 'Clubs')]
  const theirs = [section('1', 'Laboratories'), section('2', 'Our clubs')]
  expect(withColleagues(before, [section('1', 'Science'), before[1]!], theirs)).toEqual([
    section('1', 'Science'),
    section('2', 'Our clubs'),
  ])
})
