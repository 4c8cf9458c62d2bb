import type { Query } from '@tanstack/react-query'
import { useEffect } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { todayInTimeZone } from '../../core/format/dates.ts'
import { adminModulePrefix } from '../../core/query/keys.ts'
import { adminCacheKey, invalidateAdminCache } from '../../core/query/memoryCache.ts'
import { OPENED_FRESH_MS } from '../../core/query/modules.ts'
import { getAdminQueryClient } from '../../core/query/sharedClient.ts'
import { isRecent } from '../../core/timing/recent.ts'
import { transportAnalyticsQuery } from './transportAnalytics.ts'
import { subscribeTransportTableChanges, type TransportTable } from './transportChanges.ts'
import { transportEmergenciesQuery } from './transportEmergencies.ts'
import { transportDailyExceptionsQuery } from './transportExceptions.ts'
import { transportReviewQueueQuery } from './transportReviewQueue.ts'
import { transportBoardingMarksQuery, transportTripsQuery } from './transportTrips.ts'

const LIVE_PARTS = ['trips', 'boarding', 'analytics', 'emergencies', 'daily', 'reviews'] as const
type Part = (typeof LIVE_PARTS)[number] | 'everything'

const SOON_MS = 400
/** The connection can be lost without an event, so live data is also refetched at this interval. */
const SWEEP_MS = 15_000

/** What to refetch after a change in each table, and how long to wait for further changes. */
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

/** Refetches one part. Resolves once its queries have new data. */
async function readAgain(instituteId: Uuid, part: Part) {
  const today = todayInTimeZone()
  const { queryKey } = {
    trips: transportTripsQuery(instituteId, today),
    boarding: transportBoardingMarksQuery(instituteId, today),
    analytics: transportAnalyticsQuery(instituteId, today),
    emergencies: transportEmergenciesQuery(instituteId),
    daily: transportDailyExceptionsQuery(instituteId, today),
    reviews: transportReviewQueueQuery(instituteId),
    everything: { queryKey: adminModulePrefix(instituteId, 'transport') },
  }[part]
  // Discard running requests, because they started before the change.
  if (part === 'everything') invalidateAdminCache(adminCacheKey('transport', instituteId))
  await getAdminQueryClient()?.invalidateQueries({ queryKey })
}

/** Refetches the queries of an institute when its tables change. Several changes in a row cause one refetch. */
function follow(instituteId: Uuid): () => void {
  const stale = new Set<Part>()
  const underway = new Set<Part>()
  let timer: ReturnType<typeof setTimeout> | undefined

  function schedule(parts: Iterable<Part>, delay: number) {
    for (const part of parts) stale.add(part)
    if (timer !== undefined && delay > 0) return
    clearTimeout(timer)
    timer = setTimeout(flush, delay)
  }

  function flush() {
    timer = undefined
    // "everything" includes the other parts, so do not request them twice.
    const due: Part[] = stale.has('everything') ? ['everything'] : [...stale]
    if (stale.has('everything')) stale.clear()
    for (const part of due) {
      // Let a running refetch finish: restarted with every change, it would never end on a slow connection. Emergencies
      // do not wait.
      if (underway.has(part) && part !== 'emergencies') {
        stale.add(part)
        continue
      }
      stale.delete(part)
      underway.add(part)
      void readAgain(instituteId, part).then(() => {
        underway.delete(part)
        if (stale.has(part)) schedule([part], SOON_MS)
      })
    }
  }

  // Changes made before this connection were not reported, so refetch everything that was not loaded a moment ago.
  const isOld = ({ state }: Query) => !isRecent(state.dataUpdatedAt, OPENED_FRESH_MS)
  const known = { queryKey: adminModulePrefix(instituteId, 'transport'), predicate: isOld }
  void getAdminQueryClient()?.invalidateQueries(known, { cancelRefetch: false })

  const sweep = () => schedule(LIVE_PARTS, 0)
  const sweeping = setInterval(sweep, SWEEP_MS)
  // Refetch as soon as the device is online again.
  globalThis.addEventListener?.('online', sweep)
  const unsubscribe = subscribeTransportTableChanges({
    instituteId,
    onChange: (table) => schedule(STALE_PARTS[table].parts, STALE_PARTS[table].delay),
  })
  return () => {
    clearTimeout(timer)
    clearInterval(sweeping)
    globalThis.removeEventListener?.('online', sweep)
    unsubscribe()
    stale.clear()
  }
}

interface Following {
  users: number
  stop: () => void
  stopping?: ReturnType<typeof setTimeout>
}
const followed = new Map<Uuid, Following>()
/** Keeps the connection open while the user switches between transport views. */
const LINGER_MS = 2000

/**
 * Keeps the transport data of an institute up to date until the returned function is called. Components that follow the
 * same institute share one connection.
 */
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

/**
 * Keeps transport data up to date while the component is mounted. A component that unmounts within the delay opens no
 * connection.
 */
export function useTransportRealtime(instituteId: Uuid | null | undefined, delayMs = 0): void {
  const id = instituteId?.trim()
  useEffect(() => {
    if (!id) return
    let stop = () => {}
    const timer = setTimeout(() => {
      stop = followTransport(id)
    }, delayMs)
    return () => {
      clearTimeout(timer)
      stop()
    }
  }, [id, delayMs])
}
