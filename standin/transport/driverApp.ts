/*
 * Registers POST routes under `/dev/transport` directly on the Hono app. Three of the handlers
 * look up the record named in the body and take the institute from it, because they have no caller
 * to supply one; the morning gets its institute from the body. The work itself is left to
 * functions such as `raiseSos` and `reportNotRiding`, so the records come out as they do
 * elsewhere.
 */
import type { Hono } from 'hono'
import type { Service } from '../kit/api.ts'
import { id, optional, readBody, type Shape, text, whole } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { notFound } from '../kit/refusal.ts'
import type { Table } from '../kit/table.ts'
import { now, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { SCHOOL } from './drive.ts'
import { raiseSos } from './emergencies.ts'
import { reportNotRiding } from './exceptions.ts'
import { startMorning } from './morning.ts'
import { stopsOf } from './routes.ts'
import { answer, type Route } from './rows.ts'

/**
 * Throws instead of returning nothing, so the handlers can use the result without a check. The
 * table's label tells the client which kind of record was not found.
 */
function found<T extends { id: string }>(records: Table<T>, recordId: string): T {
  const record = records.get(recordId)
  if (!record) throw notFound(records.label)
  return record
}

/** Submits a new stop, a little beyond the route's last one. */
function submitStop(world: World, { id: routeId, instituteId }: Route, name: string) {
  // A route without stops starts from the school with order 0, so its first stop gets order 1.
  // After a last stop with order 4, the new one gets 5.
  const { latitude, longitude, routeOrder } = stopsOf(world, routeId).at(-1) ?? { ...SCHOOL, routeOrder: 0 }
  const createdAt = now()
  return world.transportStops.save({
    id: newId(),
    instituteId,
    routeId,
    name,
    kind: 'stop',
    locationLabel: '',
    latitude: latitude + 0.003,
    longitude: longitude + 0.002,
    routeOrder: routeOrder + 1,
    notificationRadiusM: null,
    approvalStatus: 'pending',
    createdAt,
    submission: { at: createdAt, rejectReason: null },
  })
}

/** Development controls for what drivers and parents do in their own apps. */
export function driverApp(app: Hono, service: Service) {
  // The shapes below use the plain `id` and not `idOf`; where a record is needed, `found` checks
  // that it exists.
  const read = <S extends Shape>(body: unknown, shape: S) => readBody(body, shape, { owns: () => false })

  app.post('/dev/transport/morning', async (context) => {
    const {
      instituteId,
      buses = 20,
      riders = 900,
    } = read(await context.req.json(), {
      instituteId: id,
      buses: optional(whole({ min: 1, max: 80 })),
      riders: optional(whole()),
    })
    // The shape allows no fewer than one bus, which matters because `startMorning` divides by
    // `buses`.
    startMorning(service.world, { instituteId, buses, riders })
    return context.body(null, 204)
  })

  app.post('/dev/transport/emergencies', async (context) => {
    const { tripId } = read(await context.req.json(), { tripId: id })
    const trip = found(service.world.transportTrips, tripId)
    return context.json({ data: raiseSos(service.world, trip) })
  })

  app.post('/dev/transport/stops', async (context) => {
    const { routeId, name } = read(await context.req.json(), { routeId: id, name: text({ max: 100 }) })
    const route = found(service.world.transportRoutes, routeId)
    return context.json({ data: answer(submitStop(service.world, route, name)) })
  })

  app.post('/dev/transport/exceptions', async (context) => {
    const { studentId } = read(await context.req.json(), { studentId: id })
    const { instituteId } = found(service.world.students, studentId)
    // If the student is already reported for today, the existing exception comes back with its own
    // reason, not this one.
    const place = { instituteId, studentId, serviceDate: today() }
    return context.json({ data: reportNotRiding(service.world, { ...place, reason: 'Reported by a parent' }) })
  })
}
