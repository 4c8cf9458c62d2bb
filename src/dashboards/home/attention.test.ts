import { expect, test } from 'vitest'
import { attendanceToday } from './attendanceToday.ts'
import { buildAttentionItems } from './attention.ts'

const NOTHING = {
  'transport-sos': 0,
  'marks-review': 0,
  'diary-missing': 0,
  'attendance-drafts': undefined,
  leave: null,
  complaints: 0,
  admissions: 0,
  careers: 0,
  'transport-stops': 0,
  'transport-assignments': 0,
}

test('one emergency comes before the longest queue, and unknown counts are left out', () => {
  expect(buildAttentionItems(NOTHING)).toEqual([])
  const items = buildAttentionItems({ ...NOTHING, 'transport-sos': 1, admissions: 5, leave: 7, complaints: 40 })
  expect(items.map(({ id }) => id)).toEqual(['transport-sos', 'complaints', 'leave', 'admissions'])
})

test('a student marked twice a day counts once, as in the last submitted register', () => {
  const register = (sectionId: string, status: 'draft' | 'submitted', presentCount: number, absentCount: number) => {
    const leaveCount = 1
    return { sectionId, status, presentCount, absentCount, leaveCount, totalMarks: presentCount + absentCount + 1 }
  }
  const day = [
    register('a', 'submitted', 9, 0),
    register('a', 'submitted', 6, 3),
    register('a', 'draft', 0, 9),
    register('b', 'draft', 5, 5),
  ]
  // Section a has a student who joined after the register was submitted.
  const sections = Object.entries({ a: 11, b: 10, c: 5 }).map(([id, students]) => ({ id, classId: '', students }))
  expect(attendanceToday(day, sections, 30)).toEqual({ present: 6, absent: 3, notMarked: 15, rate: '66.7' })
  expect(attendanceToday(day, undefined, 30).notMarked).toBe(20)
  expect(attendanceToday([], undefined, undefined)).toEqual({ present: 0, absent: 0, notMarked: undefined, rate: null })
})
