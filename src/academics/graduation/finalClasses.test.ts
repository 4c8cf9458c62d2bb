import { expect, test } from 'vitest'
import type { ClassDto } from '../../data/classes/classes.ts'
import { finalClasses } from './finalClasses.ts'

test.each([
  ['the highest number', [10, 12, 11], [12]],
  ['all with the highest number', [2, 1, 2], [2, 2]],
  // "Nursery" has no number, so it gets the highest sort order.
  ['no nursery beside numbered classes', [12, 1000, 11, 1000], [12]],
  ['the named classes of a nursery school', [1000, 1000], [1000, 1000]],
  ['none of a year without classes', [], []],
])('graduates %s', (_, orders, finals) => {
  const classes = orders.map((sortOrder) => ({ sortOrder }) as ClassDto)
  expect(finalClasses(classes).map(({ sortOrder }) => sortOrder)).toEqual(finals)
})

test.each([
  ['CEC · 2nd Year, MPC · 2nd Year', 'CEC · 1st Year, CEC · 2nd Year, MPC · 1st Year, MPC · 2nd Year'],
  ['XII Science', 'Nursery, IX, X, XI Science, XII Science'],
  ['MPC 2nd Year, BiPC · 2nd Year', 'MPC 1st Year, MPC 2nd Year, BiPC · 1st Year, BiPC · 2nd Year, B.Com First Year'],
  ['MPC 2nd Year, B.Com Third Year', 'MPC 2nd Year, B.Com First Year, B.Com Second Year, B.Com Third Year'],
  ['', 'MPC 1st Year, Bridge Course'],
])('graduates %s, though no name begins with a number', (finals, names) => {
  const classes = names.split(', ').map((name) => ({ name, sortOrder: 1000 }) as ClassDto)
  expect(finalClasses(classes).map(({ name }) => name)).toEqual(finals.split(', ').filter(Boolean))
})
