import { useCallback } from 'react'
import { byId } from '../../data/byId.ts'
import { DecisionForm } from '../../data/transport/DecisionForm.tsx'
import { useTransportEnrollmentsQuery } from '../../data/transport/transportEnrollments.ts'
import { type TransportReviewItem, useTransportReviewQueueQuery } from '../../data/transport/transportReviewQueue.ts'
import { useTransportRoutesQuery } from '../../data/transport/transportRoutes.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { CardsPanel } from '../CardsPanel.tsx'
import { useLiveRows } from '../useLiveRows.ts'
import { reviewRows } from './reviewRows.ts'

const TEXTS = {
  loading: 'Loading…',
  needsInstitute: 'Select an institute to load the publish queue.',
  forbidden: 'You do not have access to driver submissions for this institute.',
  error: 'Failed to load review queue',
}

const wordsOf = (kind: TransportReviewItem['kind']) => ({
  approve: kind === 'stop' ? 'Publish' : 'Approve',
  approved: kind === 'stop' ? 'Stop published' : 'Approved',
  approveFailed: 'Approve failed',
  placeholder: 'Rejection reason (required to decline)',
  reasonMissing: 'Enter a rejection reason',
  rejected: 'Rejected',
  rejectFailed: 'Reject failed',
})

export const component = institutePage({}, function ReviewQueueView({ instituteId }) {
  const { data: routes } = useTransportRoutesQuery(instituteId)
  const { data: enrollments, isLoading } = useTransportEnrollmentsQuery(instituteId)
  const queue = useTransportReviewQueueQuery(instituteId)
  const named = useCallback(
    (queue: TransportReviewItem[]) => reviewRows(queue, byId(routes?.items ?? []), byId(enrollments?.items ?? [])),
    [routes, enrollments],
  )
  // Wait for the names, so that no decision is made on an id, or on a card that moves when its name has loaded.
  const isNameless = isLoading && queue.data?.some(({ kind }) => kind === 'enrollment')
  const list = useLiveRows(isNameless ? { ...queue, data: undefined } : queue, named)
  const around = useMovedRows<HTMLUListElement>(list.items.map(({ id }) => id))

  return (
    <CardsPanel
      list={list}
      things="submissions"
      texts={TEXTS}
      empty={{
        title: 'Nothing to publish',
        hint: 'Driver-submitted routes, stops, and enrollments awaiting approval will appear here.',
      }}
      cardHeight="12rem"
    >
      {(rows) => (
        <ul ref={around} className="tv-transport-cards">
          {rows.map(({ id, submission, label, detail }) => (
            <li key={id}>
              <Card>
                <CardHeader title={label} hint={detail} action={<Badge tone="warning">{submission.kind}</Badge>} />
                <CardBody>
                  <DecisionForm submission={submission} name={label} lines={2} words={wordsOf(submission.kind)} />
                </CardBody>
              </Card>
            </li>
          ))}
        </ul>
      )}
    </CardsPanel>
  )
})
