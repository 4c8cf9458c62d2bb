import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'

const pathOf = (resource: string, id: Uuid, step: string) =>
  `/api/v1/transport/${resource}/${encodeURIComponent(id)}/${step}`

/** Returns a function that approves a driver's submission. An approved stop is published on its route. */
const approve =
  (resource: string) =>
  async (id: Uuid, client = getAdminApiClient()) => {
    await client.post(pathOf(resource, id, 'approve'), undefined, { expectedFields: { approvalStatus: 'approved' } })
  }

/** Returns a function that rejects a driver's submission. The reason is shown to the driver. */
const reject =
  (resource: string) =>
  async (id: Uuid, reason: string, client = getAdminApiClient()) => {
    await client.post(pathOf(resource, id, 'reject'), { reason }, { expectedFields: { approvalStatus: 'rejected' } })
  }

export const approveTransportRoute = approve('routes')
export const rejectTransportRoute = reject('routes')
export const approveTransportStop = approve('stops')
export const rejectTransportStop = reject('stops')
export const approveTransportEnrollment = approve('enrollments')
export const rejectTransportEnrollment = reject('enrollments')
