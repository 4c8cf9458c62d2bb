/*
 * Fills a world with running morning trips and marks riders as boarded while the buses move on.
 * `startMorning` lets `addLine` create everything for one bus, spreads the free students over the
 * stops and saves the trips last. `boardRiders` can then be called again and again: it derives the
 * bus's progress from the trip's start time and adds the marks that are due.
 */
import { newId } from '../kit/ids.ts'
import { now, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { progressOf, SCHOOL } from './drive.ts'
import { stopsOf } from './routes.ts'
import type { Stop, Trip } from './rows.ts'

/**
 * Used both to create the stops and to spread the riders over them, so the two agree.
 */
const STOPS = 8

interface Morning {
  instituteId: string
  buses: number
  /** The number of students to put on the buses. If fewer students are without a seat, all of those. */
  riders: number
}

/** Puts many buses on the road at once, each with its own route, driver and riders. */
export function startMorning(world: World, { instituteId, buses, riders }: Morning) {
  // A student may have only one active enrollment. The enrollments below are added without
  // `checkSeat`, so seated students must be left out here.
  const seated = new Set(
    world.transportEnrollments.where({ instituteId, status: 'active' }).map((seat) => seat.studentId),
  )
  const free = world.students.where({ instituteId, status: 'active' }).filter(({ id }) => !seated.has(id))
  // `addLine` stores everything but the trip. The trips are saved at the end, when the stops and
  // riders that belong to them exist.
  const lines = Array.from({ length: buses }, (_, index) => addLine(world, instituteId, index))
  const submission = { at: now(), rejectReason: null }
  for (const [index, { id: studentId }] of free.slice(0, riders).entries()) {
    // Deals students out bus by bus, then stop by stop. With 20 buses, index 45 goes to bus index
    // 5 (45 % 20) and its third stop (45 / 20, rounded down, is 2). With 900 riders, each bus gets
    // 45, which fits its capacity of 48.
    const { routeId, stops } = lines[index % buses]!
    const stopId = stops[Math.floor(index / buses) % STOPS]!.id
    world.transportEnrollments.add({
      id: newId(),
      instituteId,
      studentId,
      routeId,
      pickupStopId: stopId,
      dropStopId: stopId,
      status: 'active',
      approvalStatus: 'approved',
      submission,
    })
  }
  // `save` notifies open pages once per trip; the other records were added without notifications.
  for (const { trip } of lines) world.transportTrips.save(trip)
}

function addLine(world: World, instituteId: string, index: number) {
  const [vehicleId, driverId, routeId] = [newId(), newId(), newId()]
  const number = 11 + index
  // Each bus started seven seconds before the previous one, so they are spread along their routes.
  // The twentieth started 133 seconds ago and is already on its second leg.
  const time = new Date(Date.now() - index * 7000).toISOString()
  const submission = { at: time, rejectReason: null }
  world.transportVehicles.add({
    id: vehicleId,
    instituteId,
    vehicleNumber: `BUS-${number}`,
    registrationNumber: `MH 12 AT ${5000 + number}`,
    capacity: 48,
    status: 'active',
    assignedDriverId: driverId,
    notes: null,
  })
  world.transportDrivers.add({
    id: driverId,
    instituteId,
    displayName: `Driver ${number}`,
    phone: `+91 90000 ${50_000 + number}`,
    licenseNumber: `MH12 2015 ${5000 + number}`,
    licenseExpiry: null,
    assignedVehicleId: vehicleId,
    photoAssetPath: null,
    status: 'active',
    notes: null,
    userProfileId: null,
    appPin: null,
  })
  const setup = { configStatus: 'configured', approvalStatus: 'approved', setupFinishedAt: time } as const
  world.transportRoutes.add({
    id: routeId,
    instituteId,
    name: `Line ${number}`,
    vehicleId,
    driverId,
    status: 'active',
    lockedByUserId: null,
    lockedAt: null,
    submission,
    ...setup,
  })
  // Twenty directions, 18 degrees apart, lead out from the school. The twenty-first bus takes the
  // direction of the first again.
  const direction = (index * 2 * Math.PI) / 20
  const stops = Array.from({ length: STOPS }, (_, place): Stop => {
    // The first stop is the farthest, at 0.04 degrees, and the eighth the nearest, at 0.005, so
    // the route leads towards the school.
    const distance = 0.005 * (STOPS - place)
    return world.transportStops.add({
      id: newId(),
      instituteId,
      routeId,
      name: `Line ${number}, stop ${place + 1}`,
      kind: 'stop',
      locationLabel: '',
      latitude: SCHOOL.latitude + distance * Math.cos(direction),
      longitude: SCHOOL.longitude + distance * Math.sin(direction),
      routeOrder: place + 1,
      notificationRadiusM: null,
      approvalStatus: 'approved',
      createdAt: time,
      submission,
    })
  })
  // `running`, not delayed and with a start time is what `progressOf` needs to calculate the
  // position. That is why `latestLocation` and `served` can start empty.
  const trip: Trip = {
    id: newId(),
    instituteId,
    tripDate: today(),
    slot: 'morning',
    phase: 'running',
    finalized: false,
    isDelayed: false,
    startedAt: time,
    updatedAt: time,
    vehicleId,
    driverId,
    routeId,
    latestLocation: null,
    timeline: [{ id: newId(), at: time, label: 'Trip started', note: null }],
    served: 0,
  }
  return { routeId, stops, trip }
}

/** Marks riders as boarded once the bus has reached their stop. */
export function boardRiders(world: World, trip: Trip) {
  const { stops, served } = progressOf(trip, stopsOf(world, trip.routeId))
  // On the way out, at most seven of the eight stops count as reached. The eighth comes first on
  // the way back, when `progressOf` returns the stops in reverse, so its riders are marked after
  // the turn.
  const passed = new Map(stops.slice(0, served).map(({ id, name }) => [id, name]))
  // Marks from earlier calls, so that no rider gets a second one for the same trip.
  const marked = new Set(world.boardingMarks.where({ tripId: trip.id }).map(({ studentId }) => studentId))
  const absent = new Set(world.dailyExceptions.where({ serviceDate: trip.tripDate }).map(({ studentId }) => studentId))
  for (const { studentId, pickupStopId } of world.transportEnrollments.where({
    routeId: trip.routeId,
    status: 'active',
  })) {
    // A rider without a pickup stop is never marked here, and neither is one reported as not
    // riding on the day of the trip.
    if (!pickupStopId || !passed.has(pickupStopId) || marked.has(studentId) || absent.has(studentId)) continue
    const time = now()
    world.boardingMarks.save({
      id: newId(),
      instituteId: trip.instituteId,
      tripId: trip.id,
      studentId,
      stopName: passed.get(pickupStopId)!,
      boardingStatus: 'boarded',
      droppingStatus: 'pending',
      boardedAt: time,
      droppedAt: null,
      updatedAt: time,
    })
  }
}
