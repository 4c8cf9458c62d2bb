import type { TransportTrip } from '../../data/transport/transportTrips.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ProgressBar } from '../../shell/kit/ProgressBar.tsx'
import { stopsServed } from './tripStates.ts'

const named = (stops: readonly { name: string }[]) => stops.map(({ name }) => name).join(' → ') || '—'

/** The trip's progress, stop by stop. */
export function StopPlan({ trip }: { trip: TransportTrip }) {
  const { pickupStopPlan, dropStopPlan } = trip
  const stops = pickupStopPlan.toSorted((a, b) => a.routeOrder - b.routeOrder)
  const served = stopsServed(trip)
  return (
    <Card>
      <CardHeader title="Stops" hint={`${stops.length} on pickup plan`} />
      <CardBody className="tv-stack tv-text-small">
        {stops.length > 1 && <ProgressBar label="Stops served" value={served} max={stops.length} />}
        <p>
          <span className="tv-muted">Completed: </span>
          {named(stops.slice(0, served))}
        </p>
        <p>
          <span className="tv-muted">Remaining: </span>
          {named(stops.slice(served))}
        </p>
        {dropStopPlan.length > 0 && (
          <p>
            <span className="tv-muted">Drop plan: </span>
            {named(dropStopPlan)}
          </p>
        )}
      </CardBody>
    </Card>
  )
}
