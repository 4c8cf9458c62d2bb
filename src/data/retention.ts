/*
 * Reads the retention reviews of an institute and sends decisions about them. For screens, the
 * query calls the loader, which calls the plain request and turns its outcome into a list result
 * with a status. Decisions go straight to the service, together with the changes that can be
 * predicted for the review.
 */
import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from './loading.ts'

export type RetentionReviewStatus =
  'pending_graduation_date' | 'active_retention' | 'review_eligible' | 'extended' | 'legal_hold' | 'deletion_approved'

export type RetentionDecision = 'retain' | 'extend' | 'legal_hold' | 'clear_legal_hold' | 'approve_deletion'

/** Whether the records of a former student are kept. */
export interface RetentionReviewDto {
  id: Uuid
  instituteId: Uuid
  studentId: Uuid
  studentDisplayName: string | null
  graduatedOn: DateKey | null
  /** Five calendar years after the graduation. */
  reviewEligibleOn: DateKey | null
  /**
   * Separate from `legalHold`: deciding on a legal hold predicts both fields, the other predicted
   * decisions change the status alone.
   */
  status: RetentionReviewStatus
  legalHold: boolean
}

interface RetentionDecisionInput {
  decision: RetentionDecision
  reason: string
  extendedUntil?: DateKey | null
  /** Sets the day of graduation where it was unknown. */
  graduatedOn?: DateKey | null
}

/**
 * A malformed institute id rejects before the request is made. The status is passed on as plain
 * text and is not checked against the known ones.
 */
export async function listRetentionReviews(instituteId: Uuid, status?: string, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<RetentionReviewDto[]>(withQuery('/api/v1/retention/reviews', { institute_id, status }))
}

/** As far as it can be told: after a legal hold, the service works out the status. */
const DECIDED: Partial<Record<RetentionDecision, Partial<RetentionReviewDto>>> = {
  retain: { status: 'active_retention' },
  extend: { status: 'extended' },
  legal_hold: { status: 'legal_hold', legalHold: true },
  approve_deletion: { status: 'deletion_approved' },
}

/**
 * Dates that the caller leaves out are sent as null, not dropped from the body. For example, a
 * plain "retain" sends null for both `extended_until` and `graduated_on`.
 */
export async function decideRetentionReview(
  reviewId: Uuid,
  { decision, reason, extendedUntil = null, graduatedOn = null }: RetentionDecisionInput,
  client = getAdminApiClient(),
) {
  const body = { decision, reason, extended_until: extendedUntil, graduated_on: graduatedOn }
  // For "clear_legal_hold" there is no entry in `DECIDED`, so `becomes` is undefined and no new
  // status is claimed.
  return client.post<RetentionReviewDto>(`/api/v1/retention/reviews/${reviewId}/decide`, body, {
    becomes: DECIDED[decision],
  })
}

export async function loadRetentionReviews(
  instituteId: Uuid | null,
  status?: string,
): Promise<AdminListResult<RetentionReviewDto>> {
  // The rows are used as they come. `requireList` only makes sure that they are a list, and the
  // last text is the message for a failed load.
  return loadMappedList(
    instituteId,
    (id) => listRetentionReviews(id, status),
    (reviews) => requireList(reviews, 'Retention reviews'),
    'Failed to load retention reviews',
  )
}

/**
 * The status is part of the key, so each filter has its own cached list. A missing status becomes
 * null there, which gives the unfiltered list one fixed key.
 */
export const retentionReviewsQuery = (
  instituteId: Uuid | null,
  status?: string,
): AdminQuery<AdminListResult<RetentionReviewDto>> => ({
  queryKey: adminQueryKeys.retention(instituteId, status ?? null),
  // Reads with the same institute and status as the key. A new filter has to be added to both, or
  // different lists would share one cache entry.
  queryFn: () => loadRetentionReviews(instituteId, status),
  enabled: instituteEnabled(instituteId),
})

export const useRetentionReviewsQuery = adminQueryHook(retentionReviewsQuery)
