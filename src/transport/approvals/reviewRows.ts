import type { ById } from '../../data/byId.ts'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import { isUndecided, type TransportReviewItem } from '../../data/transport/transportReviewQueue.ts'
import type { TransportRouteItem } from '../../data/transport/transportRoutes.ts'

interface ReviewRow {
  id: string
  submission: TransportReviewItem
  /** "Stop: Water Tower" */
  label: string
  detail: string
}

const joined = (...parts: (string | null | undefined)[]) => parts.filter(Boolean).join(' · ')

/** The queue as shown to the office. Names that have not loaded yet are missing or shown as ids. */
export function reviewRows(
  queue: readonly TransportReviewItem[],
  routes: ById<Pick<TransportRouteItem, 'name'>>,
  enrollments: ById<Pick<TransportEnrollmentItem, 'studentName' | 'studentClass' | 'routeName' | 'pickupStopName'>>,
): ReviewRow[] {
  const rowOf = (submission: TransportReviewItem): Omit<ReviewRow, 'id' | 'submission'> => {
    const { kind, item } = submission
    if (kind === 'route') return { label: `Route: ${item.name}`, detail: '' }
    if (kind === 'stop')
      return { label: `Stop: ${item.name}`, detail: joined(routes.get(item.routeId)?.name, item.locationLabel) }
    const seat = enrollments.get(item.id)
    return {
      label: `Enrollment: ${seat?.studentName ?? item.studentId}`,
      detail: joined(seat?.studentClass, seat?.routeName, seat?.pickupStopName),
    }
  }
  return queue
    .filter(isUndecided)
    .map((submission) => ({ id: submission.item.id, submission, ...rowOf(submission) }))
    .toSorted((a, b) => a.label.localeCompare(b.label, undefined, { sensitivity: 'base' }))
}
