import { expect, test } from 'vitest'
import { rowsInView } from './useWindowedRows.ts'

test.each([
  ['at the top', 0, { first: 0, end: 23 }],
  ['far down', 7200, { first: 92, end: 115 }],
  ['at the end', 71_520, { first: 985, end: 1000 }],
])('a long list draws only the rows near the window %s', (_, offset, expected) => {
  expect(rowsInView(offset, 480, { count: 1000, rowHeight: 72, overscan: 8 })).toEqual(expected)
})

test.each([
  ['none', 7200, 0],
  ['three', 50_000, 3],
])('a list reduced to %s rows by a search renders them at once', (_, offset, count) => {
  expect(rowsInView(offset, 480, { count, rowHeight: 72, overscan: 8 })).toEqual({ first: 0, end: count })
})
