import { getAdminApiClient } from '../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

export type EnrollmentStatus = 'active' | 'completed' | 'transferred' | 'dropped_out' | 'graduated'

/** One student in one section for one academic year. */
export interface EnrollmentDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  studentId: Uuid
  studentName: string
  classId: Uuid
  sectionId: Uuid
  /** Usually digits. */
  rollNo: string
  status: EnrollmentStatus
  enrolledOn: DateKey
  withdrawnOn: DateKey | null
}

export interface EnrollmentFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  classId?: Uuid
  sectionId?: Uuid
  studentId?: Uuid
  status?: string
}

export async function listEnrollments(filter: EnrollmentFilter, client = getAdminApiClient()) {
  const institute_id = requireUuid(filter.instituteId, 'institute_id')
  const section_id = optionalUuid(filter.sectionId, 'section_id')
  const class_id = optionalUuid(filter.classId, 'class_id')
  const academic_year_id = optionalUuid(filter.academicYearId, 'academic_year_id')
  const student_id = optionalUuid(filter.studentId, 'student_id')
  return client.get<EnrollmentDto[]>(
    withQuery('/api/v1/enrollments', {
      institute_id,
      academic_year_id,
      class_id,
      section_id,
      student_id,
      status: filter.status,
    }),
  )
}
