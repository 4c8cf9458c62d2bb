import { byId } from '../../data/byId.ts'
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

export type WithProfile<Row> = Row & { profile: string }

export function withProfiles<Row extends EnrollmentDto>(
  enrollments: readonly Row[],
  students: readonly StudentListItem[] = [],
): WithProfile<Row>[] {
  const profiles = byId(students)
  return enrollments.map((row) => ({ ...row, profile: profileContradicting(row, profiles.get(row.studentId)) }))
}
