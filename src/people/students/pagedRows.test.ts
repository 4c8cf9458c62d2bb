import { expect, test } from 'vitest'
import { isNearLastPage, pageOfRows } from './pagedRows.ts'

const rows = (count: number) => Array.from({ length: count }, (_, index) => index + 1)

test.each([
  [0, 0, { index: 0, count: 1, first: 0, rows: [] }],
  [26, 1, { index: 1, count: 2, first: 25, rows: [26] }],
  [26, 9, { index: 1, count: 2, first: 25, rows: [26] }],
  [26, Number.NaN, { index: 0, count: 2, first: 0, rows: rows(25) }],
])('of %i rows, page %i shows %o', (count, asked, page) => {
  expect(pageOfRows(rows(count), asked)).toEqual(page)
})

test.each([
  [50, 0, true],
  [100, 1, false],
  [100, 2, true],
])('with %i rows, page %i asks for more: %s', (count, asked, more) => {
  expect(isNearLastPage(count, asked)).toBe(more)
})
