import type {
  AttendanceMarkDto,
  AttendanceRegisterDto,
  AttendanceStatus,
} from '../../src/data/attendance/attendance.ts'

export type Tally = Record<AttendanceStatus, number>

/** Counts the marks by status. Marks without a status do not count. */
export function tallyOf(marks: AttendanceMarkDto[]): Tally {
  const tally: Tally = { present: 0, absent: 0, leave: 0 }
  for (const { status } of marks) if (status) tally[status]++
  return tally
}

export const marksOf = (registers: AttendanceRegisterDto[]) => registers.flatMap(({ marks }) => marks)

export const sizeOf = ({ present, absent, leave }: Tally) => present + absent + leave

/** Returns `part` as a percentage of `whole`, with one decimal. Null when `whole` is 0. */
export const percent = (part: number, whole: number) => (whole > 0 ? Math.round((part / whole) * 1000) / 10 : null)
