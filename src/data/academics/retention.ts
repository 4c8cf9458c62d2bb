import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

export type RetentionReviewStatus =
  'pending_graduation_date' | 'active_retention' | 'review_eligible' | 'extended' | 'legal_hold' | 'deletion_approved'

/** Whether the records of a former student are kept. */
export interface RetentionReviewDto {
  id: Uuid
  instituteId: Uuid
  studentId: Uuid
  studentDisplayName: string | null
  graduatedOn: DateKey | null
  /** Five calendar years after the graduation. */
  reviewEligibleOn: DateKey | null
  status: RetentionReviewStatus
  legalHold: boolean
}

async function listRetentionReviews(instituteId: Uuid, status?: string, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<RetentionReviewDto[]>(withQuery('/api/v1/retention/reviews', { institute_id, status }))
}

export async function loadRetentionReviews(
  instituteId: Uuid | null,
  status?: string,
): Promise<AdminListResult<RetentionReviewDto>> {
  return loadMappedList(
    instituteId,
    (id) => listRetentionReviews(id, status),
    (reviews) => requireList(reviews, 'Retention reviews'),
    'Failed to load retention reviews',
  )
}

export const retentionReviewsQuery = (
  instituteId: Uuid | null,
  status?: string,
): AdminQuery<AdminListResult<RetentionReviewDto>> => ({
  queryKey: adminQueryKeys.retention(instituteId, status ?? null),
  queryFn: () => loadRetentionReviews(instituteId, status),
  enabled: instituteEnabled(instituteId),
})

export const useRetentionReviewsQuery = adminQueryHook(retentionReviewsQuery)
