import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryHook } from '../../core/query/useAdminQuery.ts'
import type { TransportEnrollmentDto } from './transportEnrollmentRecords.ts'
import { liveTransportQuery, type OfInstitute, transportPath } from './transportQueries.ts'
import type { TransportRouteDto, TransportStopDto } from './transportRoutes.ts'

/** What a driver submitted and nobody has decided yet. */
export type TransportReviewItem =
  | { kind: 'route'; item: TransportRouteDto }
  | { kind: 'stop'; item: TransportStopDto }
  | { kind: 'enrollment'; item: TransportEnrollmentDto }

/** A decision that waits for the network has been taken, though the service does not know of it. */
export const isUndecided = ({ item }: TransportReviewItem) => item.approvalStatus === 'pending'

export async function listTransportReviewQueue({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  const queue = await client.get<TransportReviewItem[]>(transportPath('review-queue', instituteId))
  // Nobody can decide on an entry that does not say what was submitted.
  return queue.filter(({ item }) => item)
}

export const transportReviewQueueQuery = (instituteId: Uuid | null, enabled = true) =>
  liveTransportQuery(instituteId, 'review-queue', (id) => listTransportReviewQueue({ instituteId: id }), enabled)

export const useTransportReviewQueueQuery = adminQueryHook(transportReviewQueueQuery)
