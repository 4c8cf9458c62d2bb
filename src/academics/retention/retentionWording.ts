import { wordLabel } from '../../core/format/words.ts'
import type { RetentionReviewStatus } from '../../data/academics/retention.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'
import type { RetentionDecision } from './retentionWrites.ts'

const STATUS_TONES: Record<RetentionReviewStatus, BadgeTone> = {
  pending_graduation_date: 'neutral',
  active_retention: 'success',
  review_eligible: 'warning',
  extended: 'success',
  legal_hold: 'danger',
  deletion_approved: 'info',
}

/** The badge colour of a review's status. Neutral for statuses that this version does not know. */
export const retentionStatusTone = (status: string): BadgeTone =>
  STATUS_TONES[status as RetentionReviewStatus] ?? 'neutral'

export const RETENTION_STATUS_OPTIONS = [
  { value: 'all', label: 'All' },
  ...Object.keys(STATUS_TONES).map((value) => ({ value, label: wordLabel(value) })),
]

export const RETENTION_DECISION_OPTIONS: readonly { value: RetentionDecision; label: string }[] = [
  { value: 'retain', label: 'Retain' },
  { value: 'extend', label: 'Extend' },
  { value: 'legal_hold', label: 'Legal hold' },
  { value: 'clear_legal_hold', label: 'Clear legal hold' },
  { value: 'approve_deletion', label: 'Approve deletion (separate purge later)' },
]

export const retentionStudentName = (review: { studentDisplayName: string | null; studentId: string }) =>
  review.studentDisplayName?.trim() || review.studentId.slice(0, 8)
