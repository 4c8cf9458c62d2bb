/*
 * Checks the weighted attendance average and the test for an empty enrollment chart.
 */
import { expect, test } from 'vitest'
import { NO_SERIES } from './analytics.ts'
import { analyticsHeadlineFigures, hasEnrollmentMonthlyData } from './analyticsFigures.ts'

const month = (presentPct: number | null, markCount: number) => ({ month: '', label: '', presentPct, markCount })

// The first row gives (90 × 10 + 80 × 30) / 40 = 82.5, where a plain mean would be 85. Without any
// marks the result must be null, because 0 would read as nobody present.
test.each([
  ['a month counts by its marks', [month(90, 10), month(80, 30)], 82.5],
  ['months without marks do not count', [month(90, 10), month(0, 0), month(null, 5)], 90],
  ['nothing is no zero', [month(0, 0)], null],
])('%s', (_, attendanceMonthly, average) => {
  expect(analyticsHeadlineFigures({ ...NO_SERIES, attendanceMonthly }).avgPresentPct).toBe(average)
})

test('the enrollment chart has data even without new students', () => {
  const enrollmentMonthly = [{ label: '', newEnrollments: 0, totalStudents: 3 }]
  expect(hasEnrollmentMonthlyData({ ...NO_SERIES, enrollmentMonthly })).toBe(true)
  expect(hasEnrollmentMonthlyData(NO_SERIES)).toBe(false)
})
