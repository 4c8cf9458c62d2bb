/*
 * Turns attendance registers into summed counts, a whole-percent rate and a ranked list of
 * sections with low attendance. Registers are grouped by section, each group is summed, and the
 * rate is taken from those sums rather than averaged over registers, so a large register weighs
 * more than a small one.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AttendanceRegisterItem } from '../../data/attendance/attendance.ts'
import { groupBy } from '../../data/byId.ts'

type Counts = Pick<AttendanceRegisterItem, 'presentCount' | 'absentCount' | 'leaveCount' | 'totalMarks'>

const LOW_RATE = 90
const LOW_SECTIONS_SHOWN = 12

/** The attendance rate in whole percent; 0 if there are no marks. */
export const registerAttendanceRate = ({ presentCount, totalMarks }: Pick<Counts, 'presentCount' | 'totalMarks'>) =>
  totalMarks === 0 ? 0 : Math.round((presentCount / totalMarks) * 100)

export function sumRegisters(registers: readonly Counts[]): Counts {
  const sum = (count: keyof Counts) => registers.reduce((total, register) => total + register[count], 0)
  return {
    presentCount: sum('presentCount'),
    absentCount: sum('absentCount'),
    leaveCount: sum('leaveCount'),
    totalMarks: sum('totalMarks'),
  }
}

export interface LowSection extends Counts {
  /** Section id. */
  id: Uuid
  section: string
  rate: number
}

/** The sections with the lowest attendance over all their registers, lowest first. */
export function lowAttendanceSections(
  registers: readonly (Counts & { sectionId: Uuid; section: string })[],
): LowSection[] {
  return [...groupBy(registers, ({ sectionId }) => sectionId)]
    .map(([id, own]) => {
      // Registers of 45 out of 50 and 30 out of 50 sum to 75 out of 100, a rate of 75, which is
      // listed. The rounded rate is compared, so 359 of 400 (89.75) becomes 90 and is left out.
      const counts = sumRegisters(own)
      return { id, section: own[0]?.section ?? '', ...counts, rate: registerAttendanceRate(counts) }
    })
    .filter(({ totalMarks, rate }) => totalMarks > 0 && rate < LOW_RATE)
    .sort((a, b) => a.rate - b.rate)
    .slice(0, LOW_SECTIONS_SHOWN)
}
