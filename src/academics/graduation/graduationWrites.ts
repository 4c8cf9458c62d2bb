import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Completion } from '../../core/api/write.ts'
import type { EnrollmentDto } from '../../data/academics/enrollments.ts'
import { MUST_BE_CHECKED, readOpenEnrollments } from '../roster/openEnrollments.ts'

interface Graduation {
  instituteId: Uuid
  academicYearId: Uuid
  enrollmentIds: Uuid[]
}

const graduationBody = (graduation: Graduation) => toWire(graduation)

export async function graduateEnrollments(
  { instituteId, academicYearId, enrollmentIds }: Graduation,
  client = getAdminApiClient(),
) {
  const body = graduationBody({
    instituteId: requireUuid(instituteId, 'institute_id'),
    academicYearId: academicYearId.trim(),
    enrollmentIds,
  })
  const expectedFields = Object.fromEntries(enrollmentIds.map((id) => [id, { status: 'graduated' }]))
  return client.post<EnrollmentDto[]>('/api/v1/enrollments/graduate', body, {
    expectedFields,
    complete: { withOpenEnrollments },
    afterwards: MUST_BE_CHECKED,
  })
}

/**
 * Returns the graduation request without the students whom others have changed meanwhile, for example to let them
 * repeat the year.
 */
export async function withOpenEnrollments({ body }: Parameters<Completion>[0]) {
  const graduation = body as ReturnType<typeof graduationBody>
  const batch = {
    instituteId: graduation.institute_id,
    academicYearId: graduation.academic_year_id,
    enrollmentIds: graduation.enrollment_ids,
  }
  const open = await readOpenEnrollments(batch, ({ status }) => status === 'graduated')
  return { ...graduation, enrollment_ids: open.map(({ id }) => id) }
}
