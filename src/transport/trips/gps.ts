import type { IsoTime } from '../../core/api/wireTypes.ts'
import type { GpsFreshness, TransportTrip } from '../../data/transport/transportTrips.ts'
import { formatLatLng } from '../stops/mapLocation.ts'

const GPS_LIVE_MAX_AGE_MS = 45_000
const GPS_RECENT_MAX_AGE_MS = 120_000
const GPS_STALE_MAX_AGE_MS = 600_000
/** Clocks differ, so a time this far in the future still counts as now. */
const GPS_FUTURE_TOLERANCE_MS = 30_000

type CapturedAt = IsoTime | null | undefined

/** Judges a position by its age alone. */
function classifyGpsFreshness(capturedAt: CapturedAt, now: number): GpsFreshness {
  const age = now - Date.parse(capturedAt ?? '')
  if (!(age > -GPS_FUTURE_TOLERANCE_MS)) return 'offline'
  if (age <= GPS_LIVE_MAX_AGE_MS) return 'live'
  if (age <= GPS_RECENT_MAX_AGE_MS) return 'recent'
  return age <= GPS_STALE_MAX_AGE_MS ? 'stale' : 'offline'
}

export function gpsFreshnessText(capturedAt: CapturedAt, now: number): string {
  const freshness = classifyGpsFreshness(capturedAt, now)
  if (freshness === 'offline') return 'Location unavailable'
  const seconds = Math.max(0, Math.round((now - Date.parse(capturedAt ?? '')) / 1000))
  if (freshness === 'live') return seconds < 15 ? 'Live' : `Updated ${seconds}s ago`
  return `Location last updated ${Math.max(1, Math.round(seconds / 60))} min ago`
}

type Located = Pick<TransportTrip, 'gpsFreshness' | 'latestLocation'>

/** The freshness given by the service or, if missing, judged by the position's age. */
export const freshnessOf = ({ gpsFreshness, latestLocation }: Located, now: number): GpsFreshness =>
  gpsFreshness ?? classifyGpsFreshness(latestLocation?.capturedAt, now)

/** The position of the bus; null if it is outdated. */
export function positionText(trip: Located, now: number): string | null {
  const { latitude, longitude } = trip.latestLocation ?? {}
  const isKnown = ['live', 'recent'].includes(freshnessOf(trip, now))
  return isKnown && Number.isFinite(latitude) ? formatLatLng(latitude!, longitude!) : null
}
