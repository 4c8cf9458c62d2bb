import { expect, test } from 'vitest'
import { examListStatus, withUniqueNames } from './exams.ts'

test.each([
  ['in-progress', 'published', 'open', '2026-06-05', '2026-06-05'],
  ['scheduled', 'draft', 'closed', '2026-06-05', '2026-06-05'],
  ['published', 'published', 'closed', '2026-06-05', '2026-06-05'],
  ['grading', 'published', 'open', '2026-06-01', '2026-06-04'],
  ['scheduled', 'published', 'open', '2026-06-06', '2026-06-09'],
] as const)('an exam is %s: %s, %s, from %s to %s', (status, scheduleStatus, lifecycleStatus, startDate, endDate) => {
  expect(examListStatus({ scheduleStatus, lifecycleStatus, startDate, endDate }, '2026-06-05')).toBe(status)
})

test('an exam of last year cannot be taken for that of this year', () => {
  const exams = [
    { name: 'Half-yearly', startDate: '2026-11-21' },
    { name: 'Quiz Day', startDate: '2026-01-02' },
    { name: 'Half-yearly', startDate: '2025-11-20' },
  ]
  expect(withUniqueNames(exams).map(({ name }) => name)).toEqual([
    'Half-yearly',
    'Quiz Day',
    'Half-yearly (November 2025)',
  ])
})
