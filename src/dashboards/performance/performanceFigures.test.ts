import { expect, test } from 'vitest'
import {
  instituteAverageText,
  monthlyTrendDelta,
  subjectPerformanceAverages,
  topRatedTeacher,
  trendTone,
} from './performanceFigures.ts'

const rated = (name: string, rating: number | null, subjects?: string[]) => ({ name, rating, subjects })

test('teachers without a rating count in no average and are never top rated', () => {
  const teachers = [rated('Ravi', null), rated('Asha', 4.2), rated('Meera', 3.6), rated('Devi', 4.2)]
  expect(instituteAverageText(teachers, null)).toBe('4.00')
  expect(topRatedTeacher(teachers)?.name).toBe('Asha')
  expect([instituteAverageText([rated('Ravi', null)], null), topRatedTeacher([rated('Ravi', null)])]).toEqual([
    '—',
    undefined,
  ])
})

test.each([
  [[3.1, 3.1], '0.00'],
  [[1, 3.1, 3.4], '+0.30'],
  [[3.4, 3.1], '-0.30'],
  [[3.1], null],
  // The service returns 0 for a month without data.
  [[0, 3.1], null],
])('the monthly averages %j changed by %s', (values, delta) => {
  expect(monthlyTrendDelta(values.map((value) => ({ label: 'Jun 2026', value })))).toBe(delta)
})

test.each([
  ['+0.12', 'success'],
  ['+0.00', 'neutral'],
  ['-0.30', 'danger'],
])('the trend %s is %s', (trend, tone) => {
  expect(trendTone(trend)).toBe(tone)
})

test('subjects are ranked by their rated teachers, equals by name', () => {
  const subjects = subjectPerformanceAverages([
    rated('Asha', 4, ['Physics', ' Maths ', 'Maths']),
    rated('Meera', 4.2, ['Maths', 'Biology']),
    rated('Ravi', null, ['Biology', ' ']),
    rated('Devi', 4.2, ['Art']),
    rated('Nila', null),
  ])
  expect(subjects.map(({ subject, average, teacherCount }) => [subject, average, teacherCount])).toEqual([
    ['Art', 4.2, 1],
    ['Biology', 4.2, 2],
    ['Maths', 4.1, 2],
    ['Physics', 4, 1],
    ['Unassigned', 0, 1],
  ])
})
