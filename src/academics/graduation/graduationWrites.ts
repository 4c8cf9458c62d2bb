import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { EnrollmentDto } from '../../data/academics/enrollments.ts'

interface Graduation {
  instituteId: Uuid
  academicYearId: Uuid
  enrollmentIds: Uuid[]
}

export async function graduateEnrollments(
  { instituteId, academicYearId, enrollmentIds }: Graduation,
  client = getAdminApiClient(),
) {
  const body = toWire({
    instituteId: requireUuid(instituteId, 'institute_id'),
    academicYearId: academicYearId.trim(),
    enrollmentIds,
  })
  const expectedFields = Object.fromEntries(enrollmentIds.map((id) => [id, { status: 'graduated' }]))
  return client.post<EnrollmentDto[]>('/api/v1/enrollments/graduate', body, { expectedFields: expectedFields })
}
