/*
 * Lists the stops of a route with their position, creator, riders and coordinates, without any way
 * to edit them. RouteStops draws the list in the order it receives, and Stop looks up the names of
 * the students at each stop. Those names load separately from the route, so a stop can appear
 * before they are there.
 */
import { Users } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { fullMoment } from '../../core/format/dateFormat.ts'
import type { TransportStopItem } from '../../data/transport/transportRoutes.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { formatLatLng } from '../stops/mapLocation.ts'
import './routes.css'

/**
 * The list is not sorted here, and the number beside each stop is its own routeOrder. The caller
 * must therefore pass the stops in an order that agrees with those numbers.
 */
interface RouteStopsProps {
  /** In driving order. */
  stops: readonly TransportStopItem[]
  /**
   * Names of the riders by student id. Empty until the enrollments have loaded.
   */
  names: ReadonlyMap<Uuid, string>
}

/** The stops, and who gets on at each. */
export function RouteStops({ stops, names }: RouteStopsProps) {
  return (
    <Card>
      <CardHeader title="Ordered stop list" hint="Driver-managed · Admin view only" />
      {stops.length === 0 && (
        <CardBody className="tv-muted">
          No stops from the Transport App yet. Pending route setup by the driver.
        </CardBody>
      )}
      <ol>
        {stops.map((stop) => (
          <li key={stop.id} className="tv-route-stop">
            <span className="tv-route-stop__order">{stop.routeOrder}</span>
            <Stop stop={stop} names={names} />
          </li>
        ))}
      </ol>
    </Card>
  )
}

function Stop({ stop, names }: { stop: TransportStopItem } & Pick<RouteStopsProps, 'names'>) {
  // The coordinates may be null, and are compared with null rather than tested for truth, because
  // 0 is a valid latitude and longitude.
  const { name, routeOrder, studentIds, createdByName, timestampCreated, locationLabel, latitude, longitude } = stop
  // An id without a name yields an empty array, which flatMap drops. With two ids and one known
  // name, one name is listed, while the count above still says 2 because it comes from studentIds.
  const riders = studentIds.flatMap((id) => names.get(id) ?? [])
  // Students get on here, but their names have not loaded yet.
  const isNameless = names.size === 0 && studentIds.length > 0
  return (
    <div className="tv-stack tv-stack--tight">
      <div className="tv-row tv-row--between">
        <h3 className="tv-strong">{name}</h3>
        <div className="tv-row tv-text-small tv-muted">
          <span>Order · {routeOrder}</span>
          <span>Students · {studentIds.length}</span>
          <span>
            Created by · {createdByName} · {fullMoment(timestampCreated)}
          </span>
        </div>
      </div>
      <p className="tv-route-stop__riders">
        <Users aria-hidden="true" /> {riders.join(', ') || (isNameless ? '…' : 'No students assigned')}
      </p>
      <details className="tv-text-small">
        <summary>Location details</summary>
        <p>{locationLabel}</p>
        {latitude !== null && longitude !== null && <p className="tv-mono">{formatLatLng(latitude, longitude)}</p>}
      </details>
    </div>
  )
}
