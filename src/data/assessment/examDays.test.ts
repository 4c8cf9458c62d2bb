import { expect, test } from 'vitest'
import { addWorkingDays, autoScheduleExamPapers, dateKeysBetween, isGoodFriday } from './examDays.ts'

test('Good Friday is found in any year', () => {
  const found = dateKeysBetween('2024-01-01', '2029-12-31').filter(isGoodFriday)
  expect(found).toEqual(['2024-03-29', '2025-04-18', '2026-04-03', '2027-03-26', '2028-04-14', '2029-03-30'])
})

test('papers are scheduled on open days in order, and subjects without a day left get none', () => {
  const days = (from: string, to: string, ...subjects: string[]) =>
    autoScheduleExamPapers(from, to, subjects).map(({ date, subject }) => `${date} ${subject}`)
  // The 25th is a Sunday, the 26th Republic Day.
  expect(days('2026-01-23', '2026-01-27', 'Art', 'Biology', 'Chemistry', 'Drama')).toEqual([
    '2026-01-23 Art',
    '2026-01-24 Biology',
    '2026-01-27 Chemistry',
  ])
  expect(days('2026-12-25', '', 'Art', 'Biology')).toEqual(['2026-12-25 Art'])
  expect(days('2026-01-10', '', 'Art')).toEqual([])
  expect(days('2026-01-10', '2026-01-09', 'Art')).toEqual([])
})

test.each([
  ['from an open day', '2026-01-24', 1, [], '2026-01-24'],
  ['over a Sunday and Republic Day', '2026-01-24', 2, [], '2026-01-27'],
  ['from a closed day', '2026-01-25', 1, [], '2026-01-27'],
  ['over a day that the school has closed itself', '2026-01-25', 1, ['2026-01-27'], '2026-01-28'],
  ['nothing to add', '2026-01-25', 0, [], '2026-01-25'],
  ['no start', '', 3, [], ''],
])('working days %s', (_, start, count, closed, end) => {
  expect(addWorkingDays(start, count, closed)).toBe(end)
})
