import { expect, test } from 'vitest'
import { axisTicks, axisTop } from './scale.ts'

test.each([
  [0, 4],
  [3, 4],
  [9, 12],
  [94.5, 100],
  [1200, 1200],
  [38_300_000, 40_000_000],
])('an axis up to %d ends at %d', (highest, top) => {
  expect(axisTop(highest)).toBe(top)
  expect(axisTicks([0, top]).every(Number.isInteger)).toBe(true)
})
