import { beforeEach, expect, test } from 'vitest'
import { NEEMGROVE } from './firstData/place.ts'
import { type Data, startStandin, type TestClient } from './testing.ts'

const { instituteId: institute_id } = NEEMGROVE
let vidya: TestClient
let standin: ReturnType<typeof startStandin>
beforeEach(async () => {
  standin = startStandin()
  vidya = await standin.as('vidya.hegde')
})
/**
 * The separator depends on the path, so that `emergencies?status=active` gets `&institute_id=` and
 * `trips` gets `?institute_id=`.
 */
const read = async (path: string): Promise<Data> => {
  const separator = path.includes('?') ? '&' : '?'
  return (await vidya.get(`/transport/${path}${separator}institute_id=${institute_id}`)).data
}
/**
 * Compares the name with the value of any field, so it finds a driver by name, a bus by number and
 * an enrollment by id. The first match wins.
 */
const named = (rows: Data[], name: string) => rows.find((row) => Object.values(row).includes(name))!

test('the numbers of the day agree with the lists', async () => {
  const [figures, trips, marks, vehicles, seats, emergencies] = await Promise.all(
    ['analytics', 'trips', 'boarding-marks', 'vehicles', 'enrollments', 'emergencies'].map(read),
  )
  // A trip that is `ready` counts as active too: of the four trips below, three remain.
  const active = trips.filter(({ phase }: Data) => phase !== 'completed')
  // This also fixes the order of the trips. The completed one must be last, because `trips.at(-1)`
  // below relies on it.
  expect(trips.map(({ phase, isDelayed }: Data) => `${phase}${isDelayed ? ', delayed' : ''}`)).toEqual([
    'running, delayed',
    'running',
    'ready',
    'completed',
  ])
  expect(figures).toMatchObject({
    activeBuses: 3,
    activeTrips: active.length,
    delayedTrips: 1,
    openEmergencies: emergencies.filter(({ status }: Data) => status !== 'resolved').length,
    // The broken-down bus, and the one that has not left yet.
    busesWithStaleGps: 2,
    totalVehicles: vehicles.length,
    studentsUsingTransport: 120,
    activeEnrollments: seats.filter(({ status }: Data) => status === 'active').length,
    configuredRoutes: 4,
    totalRoutes: 5,
    tripsToday: 4,
    boardedToday: marks.filter(({ boardingStatus }: Data) => boardingStatus === 'boarded').length,
  })
  const completed = trips.at(-1)
  const { participants } = (await vidya.get(`/transport/trips/${completed.id}/effective-participants`)).data
  // The finished trip has as many boarding marks as participants.
  expect(marks.filter(({ tripId }: Data) => tripId === completed.id)).toHaveLength(participants.length)
})

test('a driver has one bus, a bus one driver, and the route follows', async () => {
  const [drivers, vehicles] = [await read('drivers'), await read('vehicles')]
  const [ganesh, fourth] = [named(drivers, 'Ganesh Patil'), named(vehicles, 'BUS-04')]
  // One request sets the pin and moves the driver from BUS-01 to BUS-04.
  const pin = { app_account_pin: '4711', assigned_vehicle_id: fourth.id }
  const { data: moved } = await vidya.patch(`/transport/drivers/${ganesh.id}`, pin)
  expect(moved).toMatchObject({ assignedVehicleId: fourth.id, hasAppPin: true })
  // The pattern is case-sensitive: it lets `hasAppPin` through, but would catch the `appPin` field
  // that holds the hash.
  expect(JSON.stringify(moved)).not.toMatch(/appPin/)
  const after = await read('vehicles')
  // The request named only the driver, yet both buses must change: the old one loses him and the
  // new one gets him.
  expect([named(after, 'BUS-01').assignedDriverId, named(after, 'BUS-04').assignedDriverId]).toEqual([null, ganesh.id])
  const routes = await read('routes')
  // The routes were not in the request either. They take the driver of their bus.
  expect([named(routes, 'Lake Road').driverId, named(routes, 'Market Lane').driverId]).toEqual([null, ganesh.id])

  await vidya.delete(`/transport/vehicles/${fourth.id}`)
  expect(named(await read('drivers'), 'Ganesh Patil').assignedVehicleId).toBeNull()
  expect(named(await read('routes'), 'Market Lane')).toMatchObject({ vehicleId: null, driverId: null })
  // The number differs from the existing BUS-01 only in case, and must still be refused as a
  // duplicate.
  const repeated = { vehicle_number: 'bus-01', registration_number: 'X', capacity: 40, assigned_driver_id: null }
  const body = { institute_id, ...repeated, status: 'active', notes: null }
  expect(await vidya.post('/transport/vehicles', body)).toMatchObject({ status: 409 })
})

test('a driver’s submission is decided only once', async () => {
  const queue: { kind: string; item: Data }[] = await read('review-queue')
  expect(queue.map(({ kind }) => kind)).toEqual(['route', 'stop', 'stop', 'enrollment'])
  // The positions rely on the order of kinds checked just above.
  const [stop, seat] = [queue[1]!.item, queue[3]!.item]
  const decide = (path: string, body?: object) => vidya.post(`/transport/${path}`, body)
  // A reason of only a space is refused, and the stop stays undecided, so the approval below still
  // works.
  expect(await decide(`stops/${stop.id}/reject`, { reason: ' ' })).toMatchObject({ status: 400 })
  // Repeating the same decision gives the same answer; only the opposite decision afterwards is a
  // conflict.
  for (const _ of [1, 2])
    expect((await decide(`stops/${stop.id}/approve`)).data).toMatchObject({ approvalStatus: 'approved' })
  expect(await decide(`stops/${stop.id}/reject`, { reason: 'Too late' })).toMatchObject({ status: 409 })

  expect((await decide(`enrollments/${seat.id}/approve`)).data).toMatchObject({ status: 'active' })
  // Four entries, less the approved stop and the approved enrollment.
  expect(await read('review-queue')).toHaveLength(2)
  const second = { institute_id, student_id: seat.studentId, route_id: seat.routeId }
  expect(await decide('enrollments', second)).toMatchObject({
    status: 409,
    error: { message: 'This student already has a transport route' },
  })

  // The enrollment must outlive its stop and be left without one.
  await vidya.delete(`/transport/stops/${seat.pickupStopId}`)
  const left = named(await read('enrollments'), seat.id)
  expect(left).toMatchObject({ pickupStopId: null, dropStopId: null })
})

test('a student who does not ride today changes the trip, and rides again after a cancellation', async () => {
  const trip = named(await read('trips'), 'Station Road')
  const riders = async () => (await vidya.get(`/transport/trips/${trip.id}/effective-participants`)).data
  const before = await riders()
  // The rider must not be reported yet, or the count below would not rise by one.
  const { studentId: student_id } = before.participants.find(({ notRidingToday }: Data) => !notRidingToday)
  const report = { institute_id, student_id, exception_type: 'NOT_RIDING', notes: 'Ill' }
  // The two requests run one after the other, so the second finds the exception of the first and
  // must return it with the same id.
  const [first, again] = [
    await vidya.post('/transport/daily-exceptions', report),
    await vidya.post('/transport/daily-exceptions', report),
  ]
  expect(again.data).toEqual(first.data)
  expect((await riders()).notRidingCount).toBe(before.notRidingCount + 1)
  // No field of the trip itself was edited; reporting the exception alone must move `updatedAt`
  // forward. The ISO timestamps compare correctly as text.
  expect(named(await read('trips'), 'Station Road').updatedAt > trip.updatedAt).toBe(true)
  await vidya.delete(`/transport/daily-exceptions/${first.data.id}`)
  expect(await riders()).toEqual(before)
})

test('an emergency never returns to an earlier status', async () => {
  const [{ id }] = await read('emergencies?status=active')
  const step = async (name: string, body?: object) =>
    (await vidya.post(`/transport/emergencies/${id}/${name}`, body)).data as { status: string; timeline: Data[] }
  expect(await step('acknowledge')).toMatchObject({ status: 'acknowledged' })
  const resolved = await step('resolve', { resolve_note: 'Towed' })
  // The emergency keeps its own note about the engine. The note on resolving belongs to the
  // timeline entry.
  expect(resolved).toMatchObject({ status: 'resolved', note: expect.stringContaining('engine') })
  expect(resolved.timeline.at(-1)).toMatchObject({ label: 'Resolved by Vidya Hegde', note: 'Towed' })
  // Equality with the whole record shows that the late request adds no timeline entry either.
  expect(await step('acknowledge')).toEqual(resolved)
})
