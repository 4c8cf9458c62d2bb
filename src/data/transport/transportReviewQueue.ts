import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryHook } from '../../core/query/useAdminQuery.ts'
import type { TransportEnrollmentDto } from './transportEnrollmentRecords.ts'
import { liveTransportQuery, type OfInstitute, transportPath } from './transportQueries.ts'
import type { TransportRouteDto, TransportStopDto } from './transportRoutes.ts'

/** A driver's submission that is waiting for a decision. */
export type TransportReviewItem =
  | { kind: 'route'; item: TransportRouteDto }
  | { kind: 'stop'; item: TransportStopDto }
  | { kind: 'enrollment'; item: TransportEnrollmentDto }

/**
 * Whether the submission still waits for a decision. False once a decision is in the offline queue, although the
 * service still lists the submission.
 */
export const isUndecided = ({ item }: TransportReviewItem) => item.approvalStatus === 'pending'

export async function listTransportReviewQueue({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  const queue = await client.get<TransportReviewItem[]>(transportPath('review-queue', instituteId))
  // Skip entries without the submitted record, because they cannot be decided on.
  return queue.filter(({ item }) => item)
}

export const transportReviewQueueQuery = (instituteId: Uuid | null, enabled = true) =>
  liveTransportQuery(instituteId, 'review-queue', (id) => listTransportReviewQueue({ instituteId: id }), enabled)

export const useTransportReviewQueueQuery = adminQueryHook(transportReviewQueueQuery)
