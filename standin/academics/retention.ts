/*
 * Lists retention reviews and records decisions about them. A review stores only dates, a decision
 * and a legal hold; statusOf derives the status from these and today's date on every read, so it
 * can change without a write. Both routes return reviews through answer, which adds the status and
 * the student's name.
 */
import type { RetentionReviewDto } from '../../src/data/academics/retention.ts'
import type { Api } from '../kit/api.ts'
import { day, nullable, oneOf, orElse, text } from '../kit/body.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { addMonths, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import type { RetentionReview } from './rows.ts'

const KEPT_MONTHS = 5 * 12

/**
 * A date set by a decision wins over the calculated one. Graduation on 2020-06-15 with no next
 * review gives 2025-06-15; with neither date the result is null.
 */
const reviewDate = ({ nextReviewOn, graduatedOn }: RetentionReview) =>
  nextReviewOn ?? (graduatedOn && addMonths(graduatedOn, KEPT_MONTHS))

function statusOf(review: RetentionReview): RetentionReviewDto['status'] {
  const eligibleOn = reviewDate(review)
  // The order of these tests sets the priority. A legal hold hides any decision, and an approved
  // deletion hides the date. An extension shows as extended only before its date; from that day on
  // the review is eligible again.
  if (review.legalHold) return 'legal_hold'
  if (review.decision === 'deletion_approved') return 'deletion_approved'
  if (!eligibleOn) return 'pending_graduation_date'
  if (today() >= eligibleOn) return 'review_eligible'
  return review.decision === 'extended' ? 'extended' : 'active_retention'
}

const answer = (world: World, review: RetentionReview): RetentionReviewDto => ({
  id: review.id,
  instituteId: review.instituteId,
  studentId: review.studentId,
  studentDisplayName: world.students.get(review.studentId)?.displayName ?? null,
  graduatedOn: review.graduatedOn,
  reviewEligibleOn: reviewDate(review),
  status: statusOf(review),
  legalHold: review.legalHold,
})

export function retention(api: Api) {
  api.get('/retention/reviews', (call) => {
    const status = call.query('status')
    const reviews = call.records(call.world.retentionReviews)
    // Filters after answer has run, because the status is calculated and cannot be looked up in
    // the stored records.
    return reviews.map((review) => answer(call.world, review)).filter((review) => !status || review.status === status)
  })

  api.post('/retention/reviews/:id/decide', (call) => {
    const review = call.record(call.world.retentionReviews)
    const { decision, extendedUntil, graduatedOn } = call.body({
      decision: oneOf('retain', 'extend', 'legal_hold', 'clear_legal_hold', 'approve_deletion'),
      reason: text({ min: 3 }),
      extendedUntil: orElse(nullable(day), null),
      graduatedOn: orElse(nullable(day), null),
    })
    if (decision === 'extend' && !extendedUntil) throw invalid('An extension date is required')
    // The hold has to be lifted by its own decision first.
    if (decision === 'approve_deletion' && review.legalHold) throw conflict('These records are under a legal hold.')
    // Only the chosen entry is applied. Retaining clears an earlier extension or approval and sets
    // the next review twelve months from today. Setting or clearing a hold leaves the decision
    // alone, so the earlier status can return once the hold ends.
    const changes: Record<typeof decision, Partial<RetentionReview>> = {
      retain: { decision: null, nextReviewOn: addMonths(today(), 12) },
      extend: { decision: 'extended', nextReviewOn: extendedUntil },
      legal_hold: { legalHold: true },
      clear_legal_hold: { legalHold: false },
      approve_deletion: { decision: 'deletion_approved' },
    }
    // Spread only when a date was sent, so leaving it out does not erase the stored graduation
    // date.
    const dated = graduatedOn ? { graduatedOn } : {}
    return answer(call.world, call.world.retentionReviews.change(review.id, { ...dated, ...changes[decision] }))
  })
}
