import { sendFirst } from '../../core/api/sendEach.ts'
import type { EnrollmentListItem, EnrollmentStatus } from '../../data/academics/enrollments.ts'
import { updateEnrollment } from '../../people/enrollmentWrites.ts'
import { updateStudent } from '../../people/studentWrites.ts'

/**
 * Changes the status of an enrollment. Changing "graduated" back to "active" also reactivates the student's profile,
 * because graduation ends both.
 */
export async function correctStatus({ id, studentId, status }: EnrollmentListItem, next: EnrollmentStatus) {
  if (status === 'graduated' && next === 'active') {
    await sendFirst(updateStudent(studentId, { status: 'active' }))
  }
  return updateEnrollment(id, { status: next })
}
