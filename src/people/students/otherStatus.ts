import type { EnrollmentDto } from '../../data/academics/enrollments.ts'
import { byId } from '../../data/byId.ts'
import { hasLeft, type StudentListItem } from '../../data/people/students.ts'
import { STUDENT_STATUS_LABELS } from './studentWording.ts'

const ENDED = new Set(['dropped_out', 'transferred', 'graduated'])

/** The profile's status if it contradicts the enrollment's, else "". The two are stored separately. */
export function profileContradicting({ status }: Pick<EnrollmentDto, 'status'>, student: StudentListItem | undefined) {
  if (!student) return ''
  const contradicts = status === 'active' ? hasLeft(student) : ENDED.has(status) && isOnlyInProfile(student)
  return contradicts ? `${STUDENT_STATUS_LABELS[student.status]} in profile` : ''
}

/** Whether the student is not enrolled in a class, but not marked as left in the profile either. */
export const isOnlyInProfile = (student: StudentListItem) => !student.classLabel && !hasLeft(student)

export type WithProfile<Row> = Row & { profile: string }

export function withProfiles<Row extends EnrollmentDto>(
  enrollments: readonly Row[],
  students: readonly StudentListItem[] = [],
): WithProfile<Row>[] {
  const profiles = byId(students)
  return enrollments.map((row) => ({ ...row, profile: profileContradicting(row, profiles.get(row.studentId)) }))
}
