import { QueryObserver } from '@tanstack/react-query'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { socketsTo } from '../../../standin/testing.ts'
import { todayInTimeZone } from '../../core/format/dates.ts'
import { createAdminQueryClient } from '../../core/query/client.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { openSchool, type School } from '../testing.ts'
import { followTransport } from './useTransportRealtime.ts'

const PARTS = ['vehicles', `trips:${todayInTimeZone()}`, `analytics:${todayInTimeZone()}`, 'emergencies']

let school: School
let sockets: ReturnType<typeof socketsTo>['sockets']
const cache = createAdminQueryClient()

const keyOf = (part: string) => adminQueryKeys.transport(school.instituteId, part)
const staleParts = () => PARTS.filter((part) => cache.getQueryState(keyOf(part))?.isInvalidated)
const readAll = () => PARTS.forEach((part) => cache.setQueryData(keyOf(part), []))

beforeAll(async () => {
  school = await openSchool()
  const { StandinSocket, sockets: open } = socketsTo(school.changeFeed)
  sockets = open
  vi.stubGlobal('WebSocket', StandinSocket)
})
beforeEach(() => {
  readAll()
  // The connection opens at once, however busy the machine is.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now())
})

/** Waits until the channels are open, by repeating a change until it is reported. */
async function startFollowing() {
  const stop = followTransport(school.instituteId)
  const [trip] = school.world.transportTrips.where({ instituteId: school.instituteId })
  const listen = () => {
    const heard = staleParts()
    if (heard.length === 0) school.world.transportTrips.change(trip!.id, {})
    return heard
  }
  await expect.poll(listen).toEqual(PARTS.slice(1, 3))
  readAll()
  return { stop, trip: trip! }
}

test('what drivers change while a slow connection opens is not missed', async () => {
  const stop = followTransport(school.instituteId)
  vi.mocked(Date.now).mockReturnValue(Date.now() + 2000)
  await expect.poll(() => staleParts()).toEqual(PARTS)
  stop()
  await expect.poll(() => sockets.size).toBe(0)
})

test('a change reported by a driver refetches only the queries it affects, over one shared connection', async () => {
  const { stop, trip } = await startFollowing()
  const stopSecond = followTransport(school.instituteId)
  await school.dev('POST', '/transport/emergencies', { trip_id: trip.id })
  await expect.poll(() => staleParts()).toEqual(PARTS.slice(2))
  await school.dev('POST', '/transport/stops', { route_id: trip.routeId, name: 'Hill' })
  await expect.poll(() => staleParts()).toEqual(PARTS)
  expect(sockets.size).toBe(1)

  stop()
  stopSecond()
  await expect.poll(() => sockets.size).toBe(0)
})

test('data loaded before the connection was opened is refetched', () => {
  cache.setQueryData(keyOf('vehicles'), [], { updatedAt: Date.now() - 30_000 })
  const stop = followTransport(school.instituteId)
  expect(staleParts()).toEqual(['vehicles'])
  stop()
})

test('everything is refetched after a lost connection', async () => {
  const { stop } = await startFollowing()
  for (const socket of sockets) socket.close(1006)
  await expect.poll(() => staleParts()).toEqual(PARTS)
  stop()
})

test('a slow refetch finishes even if buses keep reporting changes', async () => {
  const stop = followTransport(school.instituteId)
  const [trip] = school.world.transportTrips.where({ instituteId: school.instituteId })
  let answers = 0
  const slowly = () => new Promise<number>((resolve) => setTimeout(() => resolve((answers += 1)), 500))
  const looking = new QueryObserver(cache, { queryKey: keyOf(PARTS[1]!), queryFn: slowly, staleTime: Infinity })
  const leave = looking.subscribe(() => {})
  const reporting = setInterval(() => school.world.transportTrips.change(trip!.id, {}), 60)
  await expect.poll(() => looking.getCurrentResult().data).toBe(2)
  clearInterval(reporting)
  leave()
  stop()
})
