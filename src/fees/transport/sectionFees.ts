import type { Rupees } from '../../core/api/wireTypes.ts'
import type { FeeOverride, FeeSnapshot } from '../../data/fees/feeSnapshot.ts'
import { type FeeStudentRow, listFeeStudentSections, listFeeStudentsInSection } from '../../data/fees/feeStudents.ts'

interface FeeSection {
  classKey: string
  section: string
}

/** The section's key in the URL and in the select. */
export const sectionId = ({ classKey, section }: FeeSection) => `${classKey}::${section}`

export const sectionsOf = (rows: FeeStudentRow[], classKeys: string[]): FeeSection[] =>
  classKeys.flatMap((classKey) => listFeeStudentSections(rows, classKey).map((section) => ({ classKey, section })))

export const transportOf = ({ categories }: FeeSnapshot) => categories.find(({ key }) => key === 'transport')

export const transportOverrides = (snapshot: FeeSnapshot) => {
  const transport = transportOf(snapshot)
  return snapshot.overrides.filter(({ categoryId }) => categoryId === transport?.id)
}

export interface SectionFee extends FeeSection {
  students: FeeStudentRow[]
  overrides: FeeOverride[]
  classDefault: Rupees
  /** The amount of the overrides if they are all equal, else the class default. */
  amount: Rupees
  note: string
}

/** The current transport fee of a section. */
export function sectionFeeOf(snapshot: FeeSnapshot, rows: FeeStudentRow[], place: FeeSection): SectionFee {
  // Exclude students who have left, as a new price does not apply to them.
  const students = listFeeStudentsInSection(rows, place.classKey, place.section).filter(({ hasLeft }) => !hasLeft)
  const ids = new Set(students.map(({ id }) => id))
  const overrides = transportOverrides(snapshot).filter(({ studentId }) => ids.has(studentId))
  const classDefault = snapshot.classDefaults.get(place.classKey)?.[transportOf(snapshot)?.id ?? ''] ?? 0
  const [first] = overrides
  const isCommon = first && overrides.every(({ amount }) => amount === first.amount)
  return {
    ...place,
    students,
    overrides,
    classDefault,
    amount: isCommon ? first.amount : classDefault,
    note: first?.note ?? '',
  }
}
