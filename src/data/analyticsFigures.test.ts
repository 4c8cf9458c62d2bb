import { expect, test } from 'vitest'
import type { AnalyticsSeries } from './analytics.ts'
import { analyticsHeadlineFigures, hasEnrollmentMonthlyData, hasLeaveMonthlyData } from './analyticsFigures.ts'

const month = (presentPct: number | null, markCount: number) => ({ month: '', label: '', presentPct, markCount })
const series = (fields: Partial<AnalyticsSeries>): AnalyticsSeries => ({
  fromMonth: '',
  toMonth: '',
  enrollmentMonthly: [],
  attendanceMonthly: [],
  studentStatus: [],
  attendanceByClass: [],
  subjectAverages: [],
  feePaymentsMonthly: [],
  ...fields,
})

test.each([
  ['a month counts by its marks', [month(90, 10), month(80, 30)], 82.5],
  ['months without marks do not count', [month(90, 10), month(0, 0), month(null, 5)], 90],
  ['nothing is no zero', [month(0, 0)], null],
])('%s', (_, attendanceMonthly, average) => {
  expect(analyticsHeadlineFigures(series({ attendanceMonthly }))?.avgPresentPct).toBe(average)
})

test('lists that an answer lacks count as empty', () => {
  expect(analyticsHeadlineFigures(series({}))).toMatchObject({ leaveRequested: 0, homeworkCreated: 0 })
  expect(hasLeaveMonthlyData(series({}))).toBe(false)
  expect(hasEnrollmentMonthlyData(null)).toBe(false)
  const enrollmentMonthly = [{ label: '', newEnrollments: 0, totalStudents: 3 }]
  expect(hasEnrollmentMonthlyData(series({ enrollmentMonthly }))).toBe(true)
})
