import { describe, expect, test } from 'vitest'
import { formatRelativeTime } from './notifications.ts'
import { effectiveStoredPriority } from './notificationWords.ts'

const now = new Date(2026, 5, 10, 12).getTime()
const HOUR_MS = 3_600_000
const after = (hours: number) => new Date(now + hours * HOUR_MS).toISOString()

test.each([
  ['normal', after(5), 'critical'],
  ['normal', after(-5), 'critical'],
  ['normal', after(48), 'important'],
  ['normal', after(96), 'normal'],
  ['important', after(96), 'important'],
  ['success', after(1), 'success'],
  ['normal', null, 'normal'],
  ['normal', 'soon', 'critical'],
  // A deadline without a time lasts until the end of the day, which is 36 hours away here.
  ['normal', '2026-06-11', 'important'],
] as const)('%s with the deadline %s shows as %s', (stored, dueAt, shown) => {
  expect(effectiveStoredPriority({ stored, dueAt, now })).toBe(shown)
})

describe('age', () => {
  test.each([
    [0.025, 'Just now'],
    [-1, 'Just now'],
    [0.99, '59m ago'],
    [1, '1h ago'],
    [30, 'Yesterday'],
    [6 * 24, '6d ago'],
    [7 * 24, '3 Jun 2026'],
  ])('%d hours old: %s', (hours, text) => {
    expect(formatRelativeTime(after(-hours), now)).toBe(text)
  })
})
