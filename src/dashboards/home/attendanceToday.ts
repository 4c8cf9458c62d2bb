import type { DateKey } from '../../core/format/dates.ts'
import { type AttendanceRegisterItem, lastSubmittedRegister } from '../../data/attendance/attendance.ts'
import type { SectionSize } from '../../data/attendance/sectionSizes.ts'
import { groupBy } from '../../data/byId.ts'

/**
 * Returns the link to the attendance page for this day. Includes the date, because the attendance page defaults to the
 * UTC date, which is still yesterday in the early morning in India.
 */
export const attendanceOf = (today: DateKey) => ({ to: '/student-attendance' as const, search: { date: today } })

type Register = Pick<
  AttendanceRegisterItem,
  'sectionId' | 'status' | 'presentCount' | 'absentCount' | 'leaveCount' | 'totalMarks'
>

/**
 * Today's attendance figures. Until the sections are known, "not marked" is estimated from the number of all students,
 * which includes those without a section.
 */
export function attendanceToday(
  registers: readonly Register[],
  sections: readonly SectionSize[] | undefined,
  allStudents: number | undefined,
) {
  const latest = [...groupBy(registers, ({ sectionId }) => sectionId).values()].flatMap(
    (own) => lastSubmittedRegister(own) ?? [],
  )
  const submitted = new Set(latest.map(({ sectionId }) => sectionId))
  const open = sections?.filter(({ id }) => !submitted.has(id))
  const sum = (count: 'presentCount' | 'absentCount' | 'leaveCount' | 'totalMarks') =>
    latest.reduce((total, register) => total + register[count], 0)
  const [present, absent, marked] = [sum('presentCount'), sum('absentCount'), sum('totalMarks')]
  const expected = marked - sum('leaveCount')
  const estimate = allStudents === undefined ? undefined : Math.max(0, allStudents - marked)
  return {
    present,
    absent,
    notMarked: open ? open.reduce((total, { students }) => total + students, 0) : estimate,
    /** Percentage of students present, not counting those on leave. Null before the first register. */
    rate: expected > 0 ? String(Math.round((present / expected) * 1000) / 10) : null,
  }
}
