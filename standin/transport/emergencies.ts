/*
 * Records emergencies and moves them from `active` through `acknowledged` to `resolved`.
 * `raiseSos` creates the record with its first timeline entry; both POST handlers then go through
 * `advance`, which changes status and timeline together. An emergency can be resolved without
 * being acknowledged, but never goes back.
 */
import type { TransportEmergency } from '../../src/data/transport/transportEmergencies.ts'
import type { Api } from '../kit/api.ts'
import { nullable, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { now } from '../kit/time.ts'
import type { World } from '../world.ts'
import type { Trip } from './rows.ts'
import { tripAnswer } from './trips.ts'

/** Reports an emergency, as a driver does with the SOS button. */
export function raiseSos(world: World, trip: Trip) {
  // The names and the position are copied into the emergency, so it keeps showing the bus and
  // driver of that moment. Without a position, both coordinates are null.
  const {
    id: tripId,
    instituteId,
    vehicleId,
    vehicleNumber,
    driverName,
    routeName,
    latestLocation,
  } = tripAnswer(world, trip)
  return world.transportEmergencies.save({
    id: newId(),
    instituteId,
    status: 'active',
    tripId,
    vehicleId,
    vehicleNumber,
    driverName,
    routeName,
    emergencyType: 'SOS',
    note: null,
    latitude: latestLocation?.latitude ?? null,
    longitude: latestLocation?.longitude ?? null,
    createdAt: now(),
    timeline: [{ id: newId(), at: now(), label: 'SOS raised', note: null }],
  })
}

/** Moves an emergency to the next status, unless it already has that status or a later one. */
function advance(
  world: World,
  emergency: TransportEmergency,
  status: 'acknowledged' | 'resolved',
  entry: { label: string; note: string | null },
) {
  // A repeated or late request gets the unchanged record and adds no entry to the timeline.
  if (emergency.status === status || emergency.status === 'resolved') return emergency
  const timeline = [...emergency.timeline, { id: newId(), at: now(), ...entry }]
  return world.transportEmergencies.change(emergency.id, { status, timeline })
}

export function emergencies(api: Api) {
  api.get('/transport/emergencies', (call) =>
    newestFirst(call.records(call.world.transportEmergencies, 'status'), ({ createdAt }) => createdAt),
  )

  api.post('/transport/emergencies/:id/acknowledge', (call) =>
    advance(call.world, call.record(call.world.transportEmergencies), 'acknowledged', {
      label: `Acknowledged by ${call.caller.displayName}`,
      note: null,
    }),
  )

  api.post('/transport/emergencies/:id/resolve', (call) => {
    const emergency = call.record(call.world.transportEmergencies)
    // A missing note becomes null and an empty one is accepted. It goes into the timeline entry,
    // so the emergency's own `note` stays as it was.
    const { resolveNote: note } = call.body({ resolveNote: orElse(nullable(text({ min: 0, max: 1000 })), null) })
    return advance(call.world, emergency, 'resolved', { label: `Resolved by ${call.caller.displayName}`, note })
  })
}
