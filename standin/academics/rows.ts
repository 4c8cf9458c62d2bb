import type { EnrollmentDto } from '../../src/data/academics/enrollments.ts'
import type { RetentionReviewDto } from '../../src/data/academics/retention.ts'
import type { TransferRequestDto } from '../../src/data/academics/transfers.ts'

/** An enrollment as stored: without the student's name, which is read from the student's record. */
export type Enrollment = Omit<EnrollmentDto, 'studentName'>

/** A retention review as stored. Its status is calculated from these fields. */
export interface RetentionReview extends Pick<RetentionReviewDto, 'id' | 'instituteId' | 'studentId' | 'legalHold'> {
  graduatedOn: string | null
  /** Date of the next review. If null, the review is due five years after graduation. */
  nextReviewOn: string | null
  decision: 'extended' | 'deletion_approved' | null
}

export type Transfer = TransferRequestDto & {
  createdAt: string
  clientRequestId?: string | null
  /** Which fields of the student the source institute shares. */
  shared: Record<'firstName' | 'surname' | 'displayName' | 'gender' | 'dateOfBirth', boolean>
}
