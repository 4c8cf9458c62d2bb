import type { Api } from '../kit/api.ts'
import { fixed, idOf, nullable, oneOf, orElse } from '../kit/body.ts'
import { conflict } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import { now } from '../kit/time.ts'
import type { World } from '../world.ts'
import { answer, type Rider } from './rows.ts'

const stop = orElse(nullable(idOf('transportStops')), null)

/**
 * Throws if the enrollment is active and the student already has another active one, because a student can take only
 * one bus.
 */
export function checkSeat(world: World, { id, studentId, status }: Rider) {
  const taken = world.transportEnrollments.where({ studentId, status: 'active' })
  if (status === 'active' && taken.some((other) => other.id !== id))
    throw conflict('This student already has a transport route')
}

export function transportEnrollments(api: Api) {
  resource(api, {
    path: '/transport/enrollments',
    records: 'transportEnrollments',
    body: {
      studentId: fixed(idOf('students')),
      routeId: idOf('transportRoutes'),
      pickupStopId: stop,
      dropStopId: stop,
      status: orElse(oneOf('active', 'inactive', 'ended'), 'active'),
    },
    fresh: () => ({ approvalStatus: 'approved' as const, submission: { at: now(), rejectReason: null } }),
    narrow:
      () =>
      ({ status }) =>
        status !== 'ended',
    settle: (next, _, { world }) => {
      checkSeat(world, next)
      // A student who changes to another route loses the stops of the old one.
      const onRoute = (stopId: string | null) =>
        world.transportStops.get(stopId)?.routeId === next.routeId ? stopId : null
      return { ...next, pickupStopId: onRoute(next.pickupStopId), dropStopId: onRoute(next.dropStopId) }
    },
    remove: () => {},
    answer: (riders) => riders.map(answer),
  })
}
