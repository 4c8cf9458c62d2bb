import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

/** Whether the records of a former student are kept. */
export interface RetentionReviewDto {
  id: Uuid
  instituteId: Uuid
  studentId: Uuid
  studentDisplayName: string | null
  graduatedOn: DateKey | null
  /** Five calendar years after the graduation. */
  reviewEligibleOn: DateKey | null
  status:
    | 'pending_graduation_date'
    | 'active_retention'
    | 'review_eligible'
    | 'extended'
    | 'legal_hold'
    | 'deletion_approved'
  legalHold: boolean
}
