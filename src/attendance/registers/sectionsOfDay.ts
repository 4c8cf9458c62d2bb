import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AttendanceRegisterItem, tellingRegister } from '../../data/attendance.ts'
import { groupBy } from '../../data/byId.ts'
import type { ClassOption } from '../../data/classOptions.ts'

export interface SectionOfDay {
  id: Uuid
  classId: Uuid
  /** "Class 10 · A" */
  name: string
  /** Null while nobody can tell. */
  state: 'submitted' | 'submitted so far' | 'draft' | 'not marked' | null
  /** What tells who was there. */
  register: AttendanceRegisterItem | undefined
}

/** Half-days and periods have a register each, and later ones may still be to come. */
function stateOf(registers: readonly AttendanceRegisterItem[]) {
  const method = registers[0]?.method
  if (!method) return 'not marked'
  if (registers.some(({ status }) => status === 'draft')) return 'draft'
  const isWhole = method === 'morning_afternoon' ? registers.length > 1 : method !== 'period_wise'
  return isWhole ? 'submitted' : 'submitted so far'
}

/** Every section with what became of its registers. Those that are not done come first. */
export function sectionsOfDay(
  classes: readonly ClassOption[],
  registers: readonly AttendanceRegisterItem[] | undefined,
): SectionOfDay[] {
  const bySection = groupBy(registers ?? [], ({ sectionId }) => sectionId)
  return classes
    .flatMap(({ value: classId, label, sections }) =>
      sections.map((section): SectionOfDay => {
        const own = bySection.get(section.value) ?? []
        return {
          id: section.value,
          classId,
          name: `${label} · ${section.label}`,
          state: registers ? stateOf(own) : null,
          register: tellingRegister(own),
        }
      }),
    )
    .sort((a, b) => Number(a.state === 'submitted') - Number(b.state === 'submitted'))
}
