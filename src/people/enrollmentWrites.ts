import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import type { EnrollmentDto, EnrollmentStatus } from '../data/enrollments.ts'

export interface EnrollmentCreateInput {
  instituteId: Uuid
  academicYearId: Uuid
  studentId: Uuid
  classId: Uuid
  sectionId: Uuid
  rollNo: string
  enrolledOn: DateKey
  status: EnrollmentStatus
}

/** An absent field stays as it is. Another section needs its class as well. */
interface EnrollmentUpdateInput {
  rollNo?: string
  status?: EnrollmentStatus
  classId?: Uuid
  sectionId?: Uuid
  withdrawnOn?: DateKey | null
}

export async function createEnrollment(input: EnrollmentCreateInput, client = getAdminApiClient()) {
  return client.post<EnrollmentDto>('/api/v1/enrollments', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    academic_year_id: requireUuid(input.academicYearId, 'academic_year_id'),
    student_id: requireUuid(input.studentId, 'student_id'),
    class_id: requireUuid(input.classId, 'class_id'),
    section_id: requireUuid(input.sectionId, 'section_id'),
    roll_no: input.rollNo,
    enrolled_on: input.enrolledOn,
    status: input.status,
  })
}

export async function updateEnrollment(
  enrollmentId: Uuid,
  changes: EnrollmentUpdateInput,
  client = getAdminApiClient(),
) {
  return client.patch<EnrollmentDto>(`/api/v1/enrollments/${requireUuid(enrollmentId, 'enrollment_id')}`, {
    roll_no: changes.rollNo,
    status: changes.status,
    class_id: changes.classId?.trim(),
    section_id: changes.sectionId?.trim(),
    withdrawn_on: changes.withdrawnOn,
  })
}
