import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { RetentionReviewDto } from '../../data/academics/retention.ts'

export type RetentionDecision = 'retain' | 'extend' | 'legal_hold' | 'clear_legal_hold' | 'approve_deletion'

interface RetentionDecisionInput {
  decision: RetentionDecision
  reason: string
  extendedUntil?: DateKey | null
  /** Sets the graduation date if it was unknown. */
  graduatedOn?: DateKey | null
}

/** The expected result of each decision. After a legal hold is cleared, only the service knows the status. */
const DECIDED: Record<RetentionDecision, Partial<RetentionReviewDto>> = {
  retain: { status: 'active_retention' },
  extend: { status: 'extended' },
  legal_hold: { status: 'legal_hold', legalHold: true },
  clear_legal_hold: { legalHold: false },
  approve_deletion: { status: 'deletion_approved' },
}

export async function decideRetentionReview(
  reviewId: Uuid,
  { decision, reason, extendedUntil = null, graduatedOn = null }: RetentionDecisionInput,
  client = getAdminApiClient(),
) {
  const body = { decision, reason, extended_until: extendedUntil, graduated_on: graduatedOn }
  return client.post<RetentionReviewDto>(`/api/v1/retention/reviews/${reviewId}/decide`, body, {
    expectedFields: DECIDED[decision],
  })
}
