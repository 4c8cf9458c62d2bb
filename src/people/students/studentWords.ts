import type { StudentListItem } from '../../data/students.ts'

/** Tells two students of one name apart. */
export function studentRowSubtitle({ admissionNumber, rollNo }: StudentListItem): string {
  return admissionNumber ?? (rollNo ? `Roll ${rollNo}` : '')
}
