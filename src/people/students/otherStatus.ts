import type { EnrollmentDto } from '../../data/enrollments.ts'
import { hasLeft, type StudentListItem } from '../../data/students.ts'
import { STUDENT_STATUS_LABELS } from './studentWording.ts'

const ENDED = new Set(['dropped_out', 'transferred', 'graduated'])

/** What the profile says where the enrollment says otherwise: each has a status of its own. "" where they agree. */
export function profileContradicting({ status }: Pick<EnrollmentDto, 'status'>, student: StudentListItem | undefined) {
  if (!student) return ''
  const contradicts = status === 'active' ? hasLeft(student) : ENDED.has(status) && isOnlyInProfile(student)
  return contradicts ? `${STUDENT_STATUS_LABELS[student.status]} in profile` : ''
}

/** In no class, but not marked as gone either. */
export const isOnlyInProfile = (student: StudentListItem) => !student.classLabel && !hasLeft(student)
