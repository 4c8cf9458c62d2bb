import { useEffect } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { todayInTimeZone } from '../../core/format/dates.ts'
import { adminModulePrefix } from '../../core/query/keys.ts'
import { getAdminQueryClient } from '../../core/query/sharedClient.ts'
import { transportAnalyticsQuery } from './transportAnalytics.ts'
import { subscribeTransportTableChanges, type TransportTable } from './transportChanges.ts'
import { transportEmergenciesQuery } from './transportEmergencies.ts'
import { transportDailyExceptionsQuery } from './transportExceptions.ts'
import { transportBoardingMarksQuery, transportTripsQuery } from './transportTrips.ts'

type Part = 'trips' | 'boarding' | 'analytics' | 'emergencies' | 'daily' | 'everything'

const SOON_MS = 400

/** What a changed table makes stale, and how long more changes may join in. */
const STALE_PARTS: Record<TransportTable, { parts: Part[]; delay: number }> = {
  route: { parts: ['everything'], delay: SOON_MS },
  stop: { parts: ['everything'], delay: SOON_MS },
  transport_enrollment: { parts: ['everything'], delay: SOON_MS },
  transport_trip: { parts: ['trips', 'analytics'], delay: 0 },
  transport_boarding_event: { parts: ['boarding', 'trips'], delay: 0 },
  transport_emergency: { parts: ['emergencies', 'analytics'], delay: 0 },
  vehicle_location: { parts: ['trips'], delay: SOON_MS },
  transport_daily_exception: { parts: ['daily', 'trips'], delay: SOON_MS },
}

function refresh(instituteId: Uuid, parts: Set<Part>) {
  const today = todayInTimeZone()
  const queries = {
    trips: transportTripsQuery(instituteId, today),
    boarding: transportBoardingMarksQuery(instituteId, today),
    analytics: transportAnalyticsQuery(instituteId, today),
    emergencies: transportEmergenciesQuery(instituteId),
    daily: transportDailyExceptionsQuery(instituteId, today),
    everything: { queryKey: adminModulePrefix(instituteId, 'transport') },
  }
  // Two refreshes of one query would send its request twice.
  const stale: Iterable<Part> = parts.has('everything') ? ['everything'] : parts
  for (const part of stale) void getAdminQueryClient()?.invalidateQueries({ queryKey: queries[part].queryKey })
}

/** Refreshes the queries of an institute as its tables change. A burst of changes costs one refresh. */
function follow(instituteId: Uuid): () => void {
  const stale = new Set<Part>()
  let timer: ReturnType<typeof setTimeout> | undefined
  const flush = () => {
    timer = undefined
    refresh(instituteId, stale)
    stale.clear()
  }
  const unsubscribe = subscribeTransportTableChanges({
    instituteId,
    onChange: (table) => {
      const { parts, delay } = STALE_PARTS[table]
      for (const part of parts) stale.add(part)
      if (timer !== undefined && delay > 0) return
      clearTimeout(timer)
      timer = setTimeout(flush, delay)
    },
  })
  return () => {
    clearTimeout(timer)
    unsubscribe()
  }
}

interface Following {
  users: number
  stop: () => void
  stopping?: ReturnType<typeof setTimeout>
}
const followed = new Map<Uuid, Following>()
/** Who changes from one transport view to the next keeps the connection. */
const LINGER_MS = 2000

/** Several parts of a screen follow the same institute; they share one connection. */
export function followTransport(instituteId: Uuid): () => void {
  const following = followed.get(instituteId) ?? { users: 0, stop: follow(instituteId) }
  followed.set(instituteId, following)
  clearTimeout(following.stopping)
  following.users += 1
  return () => {
    following.users -= 1
    if (following.users > 0) return
    following.stopping = setTimeout(() => {
      followed.delete(instituteId)
      following.stop()
    }, LINGER_MS)
  }
}

/** While mounted, keeps transport data as fresh as the drivers report it. */
export function useTransportRealtime(instituteId: Uuid | null | undefined): void {
  const id = instituteId?.trim()
  useEffect(() => (id ? followTransport(id) : undefined), [id])
}
