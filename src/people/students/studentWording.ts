import { wordLabel } from '../../core/format/words.ts'
import { GENDERS, type StudentListItem, type StudentStatus } from '../../data/people/students.ts'

export const GENDER_OPTIONS = GENDERS.map((value) => ({ value, label: wordLabel(value) }))

export const STUDENT_STATUS_LABELS: Record<StudentStatus, string> = {
  active: 'Active',
  watch: 'Needs attention',
  'at-risk': 'At risk',
  graduated: 'Graduated',
  inactive: 'Inactive',
}

/** The admission number or else the roll number, which distinguishes students with the same name. */
export function studentRowSubtitle({ admissionNumber, rollNo }: StudentListItem): string {
  return admissionNumber ?? (rollNo ? `Roll ${rollNo}` : '')
}
