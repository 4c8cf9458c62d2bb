import { MapPin } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { DecisionForm } from './DecisionForm.tsx'
import { isUndecided, useTransportReviewQueueQuery } from './transportReviewQueue.ts'

interface PendingStopsCardProps {
  instituteId: Uuid
  maxItems?: number
  /**
   * Whether to leave out the whole card if no stops are waiting. Set where the card is one of several with pending
   * tasks.
   */
  hideWhenEmpty?: boolean
}

/** Stops that drivers have submitted, to be approved or rejected. */
export function PendingStopsCard({ instituteId, maxItems = 5, hideWhenEmpty = false }: PendingStopsCardProps) {
  const { data: queue, error, isPending, refetch } = useTransportReviewQueueQuery(instituteId)
  const stops = (queue ?? []).filter(isUndecided).flatMap((entry) => (entry.kind === 'stop' ? [entry] : []))
  const shown = stops.slice(0, maxItems)
  const around = useMovedRows<HTMLUListElement>(shown.map(({ item }) => item.id))
  const hasFailed = error !== null && !queue
  if (hideWhenEmpty && stops.length === 0 && !hasFailed) return null

  const count = stops.length
  const hint =
    count > 0
      ? `${count} waiting · accept to publish on the route`
      : 'Stops drivers create appear here for a quick accept'
  return (
    <Card className="tv-pending-stops">
      <CardHeader
        title={
          <span className="tv-row">
            Driver stops to accept
            <Badge tone={count > 0 ? 'warning' : 'neutral'}>{queue ? count : '…'}</Badge>
          </span>
        }
        hint={isPending ? 'Loading…' : hint}
        action={
          <ButtonLink to="/transport" search={{ view: 'reviews' }} size="sm" variant="outline">
            Reviews
          </ButtonLink>
        }
      />
      <CardBody>
        {hasFailed && (
          <p role="alert" className="tv-row tv-danger-text tv-text-small">
            {error.message || 'Could not load pending stops'}
            <Button type="button" size="sm" onClick={() => void refetch()}>
              Try again
            </Button>
          </p>
        )}
        {isPending && <p className="tv-text-small tv-muted">Checking for driver-submitted stops…</p>}
        {!isPending && !hasFailed && count === 0 && (
          <p className="tv-text-small tv-muted">
            No driver stops waiting. New submissions show up here for accept or decline.
          </p>
        )}
        <ul ref={around}>
          {shown.map((entry) => (
            <li key={entry.item.id} className="tv-pending-stop">
              <MapPin aria-hidden="true" />
              <div>
                <p className="tv-strong">{entry.item.name}</p>
                <p className="tv-text-small tv-muted">{entry.item.locationLabel || 'No location label'}</p>
              </div>
              <DecisionForm
                submission={entry}
                name={entry.item.name}
                words={{
                  approve: 'Accept',
                  approved: `Accepted stop · ${entry.item.name}`,
                  approveFailed: 'Could not accept stop',
                  placeholder: 'Decline reason (required to decline)',
                  reasonMissing: 'Enter a reason to decline',
                  rejected: `Declined stop · ${entry.item.name}`,
                  rejectFailed: 'Could not decline stop',
                }}
              />
            </li>
          ))}
        </ul>
        {count > shown.length && <p className="tv-text-small tv-muted">+{count - shown.length} more in Reviews</p>}
      </CardBody>
    </Card>
  )
}
