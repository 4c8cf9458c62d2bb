import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type OfInstitute, transportPath } from './transportQueries.ts'

export type ApprovalStatus = 'pending' | 'approved' | 'rejected'

/** A student's seat on a route. The stops are chosen in the driver app. */
export interface TransportEnrollmentDto {
  id: Uuid
  instituteId: Uuid
  studentId: Uuid
  routeId: Uuid
  pickupStopId: Uuid | null
  dropStopId: Uuid | null
  status: 'active' | 'inactive' | 'ended'
  approvalStatus: ApprovalStatus
}

export async function listTransportEnrollments({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportEnrollmentDto[]>(transportPath('enrollments', instituteId))
}

export const isRiding = ({ status }: Partial<TransportEnrollmentDto>) => !status || status === 'active'
