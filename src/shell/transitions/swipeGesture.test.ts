import { expect, test } from 'vitest'
import { commitsSwipe, dragAxis } from './swipeGesture.ts'

test.each([
  [10, 8, 'open'],
  [20, 15, 'open'],
  [10, 20, 'vertical'],
  [-30, 10, 'horizontal'],
])('a finger %i px across and %i px down is %s', (dx, dy, axis) => {
  expect(dragAxis(dx, dy)).toBe(axis)
})

test.each([
  ['a quick flick', -40, 100, true],
  ['a slow short drag', -40, 400, false],
  ['a slow long drag', 64, 2000, true],
  ['a twitch', 35, 10, false],
])('%s', (_, dx, durationMs, commits) => {
  expect(commitsSwipe(dx, durationMs)).toBe(commits)
})
