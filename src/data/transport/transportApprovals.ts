import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'

const pathOf = (resource: string, id: Uuid, step: string) =>
  `/api/v1/transport/${resource}/${encodeURIComponent(id)}/${step}`

/** What a driver has submitted becomes part of the institute's transport; a stop is published on its route. */
const approve =
  (resource: string) =>
  async (id: Uuid, client = getAdminApiClient()) => {
    await client.post(pathOf(resource, id, 'approve'), undefined, { becomes: { approvalStatus: 'approved' } })
  }

/** The driver reads the reason. */
const reject =
  (resource: string) =>
  async (id: Uuid, reason: string, client = getAdminApiClient()) => {
    await client.post(pathOf(resource, id, 'reject'), { reason }, { becomes: { approvalStatus: 'rejected' } })
  }

export const approveTransportRoute = approve('routes')
export const rejectTransportRoute = reject('routes')
export const approveTransportStop = approve('stops')
export const rejectTransportStop = reject('stops')
export const approveTransportEnrollment = approve('enrollments')
export const rejectTransportEnrollment = reject('enrollments')
