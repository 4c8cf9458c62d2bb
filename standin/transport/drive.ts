import type { TransportTrip } from '../../src/data/transport/transportTrips.ts'
import type { Stop, Trip } from './rows.ts'

type Place = Pick<Stop, 'latitude' | 'longitude'>

/** The school, where every morning trip ends. */
export const SCHOOL: Place = { latitude: 18.62, longitude: 74.05 }

/** How far a trip has come. */
interface Progress {
  /**
   * The stops in the order in which the bus now reaches them. On the way back, this is the reverse order of the route.
   */
  stops: Stop[]
  served: number
  location: TransportTrip['latestLocation']
  minutesToNext: number | null
}

const REPORT_MS = 10_000
/** With a report every ten seconds, the bus takes a minute and a half from stop to stop. */
const REPORTS_PER_LEG = 9

export const isDriving = ({ phase, isDelayed }: Pick<Trip, 'phase' | 'isDelayed'>) => phase === 'running' && !isDelayed

/**
 * Where the bus of a trip is, calculated from the time alone. It reports a new position every ten seconds and turns
 * round at the end of its route.
 */
export function progressOf(trip: Trip, stops: Stop[], now = Date.now()): Progress {
  const legs = stops.length - 1
  if (!isDriving(trip) || legs < 1)
    return { stops, served: trip.served, location: trip.latestLocation, minutesToNext: null }

  const startedAt = Date.parse(trip.startedAt!)
  const reports = Math.floor((now - startedAt) / REPORT_MS)
  const lap = legs * REPORTS_PER_LEG
  const path = Math.floor(reports / lap) % 2 === 0 ? stops : stops.toReversed()
  const leg = Math.floor((reports % lap) / REPORTS_PER_LEG)
  const driven = reports % REPORTS_PER_LEG
  const [from, to] = [path[leg]!, path[leg + 1]!]
  const between = (a: number, b: number) => Number((a + ((b - a) * driven) / REPORTS_PER_LEG).toFixed(6))
  return {
    stops: path,
    served: leg + 1,
    location: {
      latitude: between(from.latitude, to.latitude),
      longitude: between(from.longitude, to.longitude),
      capturedAt: new Date(startedAt + reports * REPORT_MS).toISOString(),
    },
    minutesToNext: Math.ceil(((REPORTS_PER_LEG - driven) * REPORT_MS) / 60_000),
  }
}

const METRES_PER_DEGREE = 111_320

/** The distance between two places. Ignores the curvature of the earth, which does not matter within a town. */
export function metresBetween(a: Place, b: Place): number {
  const east = (b.longitude - a.longitude) * Math.cos((a.latitude * Math.PI) / 180)
  return Math.round(Math.hypot(b.latitude - a.latitude, east) * METRES_PER_DEGREE)
}
