import type { Uuid } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import type { EnrollmentDto } from '../../data/academics/enrollments.ts'
import type { TimetableSlotDto } from '../../data/academics/timetable.ts'
import { type AttendanceRegisterItem, lastSubmittedRegister } from '../../data/attendance/attendance.ts'
import { groupBy } from '../../data/byId.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'

export interface SectionOfDay {
  id: Uuid
  classId: Uuid
  /** "Class 10 · Sec A" */
  name: string
  /** Null until the registers have loaded. */
  state: 'submitted' | 'submitted so far' | 'draft' | 'not marked' | null
  /** The last submitted register with marks, which shows who was present. */
  register: AttendanceRegisterItem | undefined
}

interface DayRecords {
  registers: readonly AttendanceRegisterItem[] | undefined
  /** Active enrollments. Until they have loaded, sections without students are listed too. */
  roster: readonly Pick<EnrollmentDto, 'sectionId'>[] | undefined
  /** The day's timetable slots. */
  periods: readonly Pick<TimetableSlotDto, 'sectionId'>[] | undefined
}

/**
 * The state of a section's registers. If each half-day or period has its own register, more registers may be due later
 * in the day.
 */
function stateOf(registers: readonly AttendanceRegisterItem[], periodCount: number | undefined) {
  const method = registers[0]?.method
  if (!method) return 'not marked'
  if (registers.some(({ status }) => status === 'draft')) return 'draft'
  const due = method === 'morning_afternoon' ? 2 : method === 'period_wise' ? periodCount : 1
  return due !== undefined && registers.length >= due ? 'submitted' : 'submitted so far'
}

/** The sections that have students or registers, with the state of their registers. Unfinished ones come first. */
export function sectionsOfDay(
  classes: readonly ClassOption[],
  { registers, roster, periods }: DayRecords,
): SectionOfDay[] {
  const bySection = groupBy(registers ?? [], ({ sectionId }) => sectionId)
  const periodsBySection = periods && groupBy(periods, ({ sectionId }) => sectionId)
  const inUse = roster && new Set(roster.map(({ sectionId }) => sectionId))
  return classes
    .flatMap(({ value: classId, label, sections }) =>
      sections.flatMap((section): SectionOfDay[] => {
        const id = section.value
        const own = bySection.get(id) ?? []
        if (own.length === 0 && inUse && !inUse.has(id)) return []
        const periodCount = periodsBySection && (periodsBySection.get(id)?.length ?? 0)
        return [
          {
            id,
            classId,
            name: classSectionLabel(label, section.label),
            state: registers ? stateOf(own, periodCount) : null,
            register: lastSubmittedRegister(own),
          },
        ]
      }),
    )
    .sort((a, b) => Number(a.state === 'submitted') - Number(b.state === 'submitted'))
}
