import { getAdminApiClient } from '../core/api/admin.ts'
import { given, toWire } from '../core/api/changes.ts'
import { requireUuid, requireUuids } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { withUsualDigits } from '../core/format/digits.ts'
import type { EnrollmentDto, EnrollmentStatus } from '../data/academics/enrollments.ts'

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

/** An absent field stays as it is. `sectionId` needs its `classId` as well. */
interface EnrollmentUpdateInput {
  rollNo?: string
  status?: EnrollmentStatus
  classId?: Uuid
  sectionId?: Uuid
  withdrawnOn?: DateKey | null
}

export async function createEnrollment(
  { rollNo, enrolledOn, status, ...place }: EnrollmentCreateInput,
  client = getAdminApiClient(),
) {
  const body = toWire({ ...requireUuids(place), rollNo: withUsualDigits(rollNo), enrolledOn, status })
  const { instituteId, academicYearId, studentId, sectionId } = place
  const list = withQuery('/api/v1/enrollments', toWire({ instituteId, academicYearId, studentId }))
  const recognise = { in: list, like: { sectionId, status }, isUnique: true }
  return client.post<EnrollmentDto>('/api/v1/enrollments', body, { recognise })
}

export async function updateEnrollment(
  enrollmentId: Uuid,
  changes: EnrollmentUpdateInput,
  client = getAdminApiClient(),
) {
  const path = `/api/v1/enrollments/${requireUuid(enrollmentId, 'enrollment_id')}`
  const rollNo = given(changes.rollNo, withUsualDigits)
  const place = { classId: changes.classId?.trim(), sectionId: changes.sectionId?.trim() }
  return client.patch<EnrollmentDto>(path, toWire({ ...changes, rollNo, ...place }))
}
