import type { AttendanceRegisterItem } from '../../data/attendance.ts'
import { groupBy } from '../../data/byId.ts'

type Register = Pick<
  AttendanceRegisterItem,
  'sectionId' | 'status' | 'presentCount' | 'absentCount' | 'leaveCount' | 'totalMarks'
>

/**
 * Who is there. Registers come in the order of the day: of a section that is marked more than once, the last submitted
 * one tells. `students` is null when nobody could count them.
 */
export function attendanceToday(registers: readonly Register[], students: number | null) {
  const submitted = registers.filter(({ status, totalMarks }) => status === 'submitted' && totalMarks > 0)
  const latest = [...groupBy(submitted, ({ sectionId }) => sectionId).values()].map((own) => own.at(-1)!)
  const sum = (count: 'presentCount' | 'absentCount' | 'leaveCount' | 'totalMarks') =>
    latest.reduce((total, register) => total + register[count], 0)
  const [present, absent, marked] = [sum('presentCount'), sum('absentCount'), sum('totalMarks')]
  const expected = marked - sum('leaveCount')
  return {
    present,
    absent,
    notMarked: students === null ? null : Math.max(0, students - marked),
    /** Percent of those expected; null before the first register. */
    rate: expected > 0 ? String(Math.round((present / expected) * 1000) / 10) : null,
  }
}
