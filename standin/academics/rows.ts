import type { EnrollmentDto } from '../../src/data/enrollments.ts'
import type { RetentionReviewDto } from '../../src/data/retention.ts'
import type { TransferRequestDto } from '../../src/data/transfers.ts'

/** The name comes from the student. */
export type Enrollment = Omit<EnrollmentDto, 'studentName'>

/** The status is worked out from these. */
export interface RetentionReview extends Pick<RetentionReviewDto, 'id' | 'instituteId' | 'studentId' | 'legalHold'> {
  graduatedOn: string | null
  /** When the next review is due, if not five years after the graduation. */
  nextReviewOn: string | null
  decision: 'extended' | 'deletion_approved' | null
}

export type Transfer = TransferRequestDto & {
  createdAt: string
  clientRequestId?: string | null
  /** The fields of the student that the source shares. */
  shared: Record<'firstName' | 'surname' | 'displayName' | 'gender' | 'dateOfBirth', boolean>
}
