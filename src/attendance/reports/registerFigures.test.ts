/*
 * Checks how registers are combined into the list of sections with low attendance.
 */
import { expect, test } from 'vitest'
import { lowAttendanceSections } from './registerFigures.ts'

/**
 * Leave is zero, so present and absent marks add up to the total.
 */
const register = (sectionId: string, presentCount: number, totalMarks: number) => {
  const absentCount = totalMarks - presentCount
  return { sectionId, section: sectionId.toUpperCase(), presentCount, absentCount, leaveCount: 0, totalMarks }
}

test('low sections are rated by all their registers together, lowest first', () => {
  const registers = [
    register('a', 1, 5),
    register('a', 44, 45),
    register('b', 17, 20),
    register('b', 0, 0),
    register('c', 0, 0),
    register('d', 79, 100),
  ]
  // The arrays must have equal length, so this also proves that "a" (45 of 50, exactly 90%) and
  // "c" (no marks) are left out.
  expect(lowAttendanceSections(registers)).toMatchObject([
    { id: 'd', rate: 79 },
    { id: 'b', section: 'B', presentCount: 17, totalMarks: 20, rate: 85 },
  ])
})
