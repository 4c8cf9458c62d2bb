import { getApiRolePermission } from '../../core/access/permissions.ts'
import { sendFirst } from '../../core/api/sendEach.ts'
import type { EnrollmentListItem, EnrollmentStatus } from '../../data/academics/enrollments.ts'
import { ENROLLMENT_STATUS_OPTIONS } from '../../people/enrollments/roster.ts'
import { updateEnrollment } from '../../people/enrollmentWrites.ts'
import { updateStudent } from '../../people/studentWrites.ts'

const isUndoneGraduation = (status: string, next: string) => status === 'graduated' && next === 'active'

/** The statuses that the user may choose. Undoing a graduation also takes the right to change students. */
export const statusChoices = (status: EnrollmentStatus) =>
  ENROLLMENT_STATUS_OPTIONS.filter(
    ({ value }) => !isUndoneGraduation(status, value) || getApiRolePermission('/students') === 'full',
  )

/**
 * Changes the status of an enrollment. Changing "graduated" back to "active" also reactivates the student's profile,
 * because graduation ends both.
 */
export async function correctStatus({ id, studentId, status }: EnrollmentListItem, next: EnrollmentStatus) {
  if (isUndoneGraduation(status, next)) {
    await sendFirst(updateStudent(studentId, { status: 'active' }))
  }
  return updateEnrollment(id, { status: next })
}
