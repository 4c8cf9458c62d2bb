/*
 * Builds the transport data of one school: buses, drivers, routes with stops, riders, the trips of
 * today and two emergencies. The plans at the top are plain lists, and ids are computed from bus
 * numbers, keys, names and list positions, so rows can refer to each other before they exist.
 * Later steps also read rows back: trips need the stops and riders, and the open emergency needs a
 * trip. Times are counted back from now or today, so the running trips look current whenever the
 * data is made.
 */
import type { TransportEmergency } from '../../src/data/transport/transportEmergencies.ts'
import type { TripTimelineEntry } from '../../src/data/transport/transportTrips.ts'
import type { FleetStatus } from '../../src/data/transport/transportVehicles.ts'
import { addDays, earlier, timeOn, today } from '../kit/time.ts'
import { SCHOOL } from '../transport/drive.ts'
import type { Mark, Stop, Trip } from '../transport/rows.ts'
import type { World } from '../world.ts'
import type { SharedSecrets } from './accounts.ts'
import { drawInitials } from './drawing.ts'
import { NEEMGROVE as place } from './place.ts'
import { phoneNumbers } from './random.ts'

const { instituteId } = place

/** `bus` is the number of the driver's bus, if there is one. */
const DRIVERS: { name: string; bus: number | null; status?: FleetStatus; pin?: false; notes?: string }[] = [
  { name: 'Ganesh Patil', bus: 1 },
  { name: 'Farhan Ahmed', bus: 2 },
  { name: 'Rekha Shetty', bus: 3 },
  { name: 'Harish Yadav', bus: 6 },
  { name: 'Samuel Thomas', bus: 5, status: 'maintenance', notes: 'Back next month.' },
  { name: 'Jyoti Kulkarni', bus: null, pin: false, notes: 'Steps in for others.' },
]
/**
 * The position gives the bus number, starting at 1, so a new entry belongs at the end. Otherwise
 * the drivers and routes would point to other buses.
 */
const VEHICLES: { status?: FleetStatus; notes?: string }[] = [
  {},
  {},
  {},
  { notes: 'Waits for a driver.' },
  { status: 'inactive', notes: 'To be sold.' },
  { status: 'maintenance', notes: 'New brakes.' },
]

/**
 * The key becomes part of the route id. STREETS, the trips and the emergencies refer to a route by
 * it, so a renamed key must change there too.
 */
interface RoutePlan {
  key: string
  name: string
  bus: number | null
  configStatus: 'not_configured' | 'configured' | 'locked'
  /**
   * Makes the status of the route inactive. Its setup and its stops are stored like those of other
   * routes.
   */
  isInactive?: true
  /** The direction of the route, as the distance in degrees from the school to its far end. */
  towards: [north: number, east: number]
  /**
   * In driving order, from the far end to the school. The position decides the coordinates and the
   * route order.
   */
  stops: string[]
}

const ROUTES: RoutePlan[] = [
  {
    key: 'lake',
    name: 'Lake Road',
    bus: 1,
    configStatus: 'locked',
    towards: [-0.018, 0.034],
    stops: ['Bus Park', 'Boat House', 'Fish Market', 'Banyan Corner', 'Old Mill', 'Lake Temple', 'Post Office'],
  },
  {
    key: 'north',
    name: 'North · AM',
    bus: 2,
    configStatus: 'configured',
    towards: [0.041, 0.006],
    stops: [
      'North Gate',
      'Sugar Mill',
      'Water Tower',
      'Railway Crossing',
      'Potters Lane',
      'Clock Tower',
      'Millet Field',
      'New Colony',
    ],
  },
  {
    key: 'station',
    name: 'Station Road',
    bus: 3,
    configStatus: 'configured',
    towards: [-0.012, -0.037],
    stops: ['Station Square', 'Cotton Mill', 'Cinema', 'Hospital', 'Town Hall', 'Highway Bridge'],
  },
  { key: 'market', name: 'Market Lane', bus: 4, configStatus: 'not_configured', towards: [0, 0], stops: [] },
  {
    key: 'garden',
    name: 'Garden Street',
    bus: null,
    configStatus: 'configured',
    isInactive: true,
    towards: [0.02, -0.024],
    stops: ['Rose Garden', 'Old Library', 'Stadium'],
  },
]

/**
 * Reads the clock at each call, so two calls with the same number can differ by milliseconds.
 * Callers that need equal times keep the result.
 */
const ago = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString()
const vehicleId = (bus: number | null) => (bus ? place.id(`vehicle/${bus}`) : null)
const routeId = (key: string) => place.id(`route/${key}`)
/**
 * Built from the name alone, without the route, so a stop name may occur only once in all routes.
 */
const stopId = (name: string) => place.id(`stop/${name}`)
/**
 * The check of bus matters: without it, null would match the driver who has no bus. The result is
 * -1 when nobody drives the bus.
 */
const driverOf = (bus: number | null) => DRIVERS.findIndex((driver) => bus && driver.bus === bus)
/**
 * The id holds the position in DRIVERS, not the bus number. Bus 6 is driven by the entry at
 * position 3, so it gives driver/3, and bus 4 gives null.
 */
const driverId = (bus: number | null) => (driverOf(bus) < 0 ? null : place.id(`driver/${driverOf(bus)}`))

/**
 * The key and the position make the id of an entry, so each timeline needs a key of its own. That
 * is why the emergency on the north route uses another key than its trip. An entry without a kind
 * gets no such field at all, rather than an undefined one.
 */
const entries = (key: string, ...steps: [at: string, label: string, note?: string, kind?: string][]) =>
  steps.map(
    ([at, label, note = null, kind], index): TripTimelineEntry => ({
      id: place.id(`timeline/${key}/${index}`),
      at,
      label,
      note,
      ...(kind && { kind }),
    }),
  )

/**
 * The order matters for the last steps. Trips look up stops and active riders, and the emergencies
 * look up the delayed trip. The students must be in the world before this runs.
 */
export function addTransport(world: World, secrets: SharedSecrets) {
  addFleet(world, secrets)
  addRoutes(world)
  addRiders(world)
  addTrips(world)
  addEmergencies(world)
  world.transportSettings.add({
    id: instituteId,
    defaultNotificationRadiusM: 150,
    defaultPickupBufferMins: 5,
    workingDays: [1, 2, 3, 4, 5, 6],
    notificationsEnabled: true,
    rememberEnabled: true,
    defaultPickupTime: '07:30',
    schoolLocationLabel: 'Neemgrove School, Temple Street, Ashapur',
    schoolLatitude: SCHOOL.latitude,
    schoolLongitude: SCHOOL.longitude,
    schoolNotificationRadiusM: 200,
  })
}

function addFleet(world: World, secrets: SharedSecrets) {
  // The defaults make an empty entry an active bus without notes. Number and registration follow
  // from the position: bus 1 is BUS-01 and ends in 4107.
  for (const [index, { status = 'active', notes = null }] of VEHICLES.entries()) {
    const bus = index + 1
    world.transportVehicles.add({
      id: vehicleId(bus)!,
      instituteId,
      vehicleNumber: `BUS-0${bus}`,
      registrationNumber: `MH 12 AS ${4100 + bus * 7}`,
      capacity: bus === 6 ? 24 : 42,
      status,
      assignedDriverId: driverId(bus),
      notes,
    })
  }
  const nextPhone = phoneNumbers(401)
  // The position sets more than the id. It also gives the licence number and its expiry, which is
  // 40 days from now for the first driver and 330 for the second. A driver with pin set to false
  // gets no app PIN.
  for (const [index, { name, bus, status = 'active', pin = true, notes = null }] of DRIVERS.entries()) {
    const id = place.id(`driver/${index}`)
    // The content is a function, so nothing is drawn here. The file is added to the world only for
    // the first four drivers, and the others have no photo path.
    const photo = { id: `drawn/${id}.svg`, type: 'image/svg+xml', content: () => drawInitials(name) }
    world.transportDrivers.add({
      id,
      instituteId,
      displayName: name,
      phone: nextPhone(),
      licenseNumber: `MH12 201${index} 00${4821 + index * 13}`,
      licenseExpiry: addDays(today(), 40 + index * 290),
      assignedVehicleId: vehicleId(bus),
      photoAssetPath: index < 4 ? world.files.add(photo).id : null,
      status,
      notes,
      userProfileId: null,
      appPin: pin ? secrets.pin : null,
    })
  }
}

/** Stops that drivers submitted recently and the office has not reviewed. */
const PENDING_STOPS = ['Millet Field', 'New Colony']
/**
 * Used twice: the stop is stored as rejected with a reason, and riders are never seated there.
 */
const REJECTED_STOP = 'Highway Bridge'

function addRoutes(world: World) {
  // The setup lies 150 days back and the lock 120 days back, so a route is locked after it was
  // finished.
  const before = timeOn(addDays(today(), -150), '10:00')
  for (const { key, name, bus, configStatus, isInactive, towards, stops } of ROUTES) {
    const isLocked = configStatus === 'locked'
    // Such a route waits for approval, has no finished setup and was submitted 26 hours ago.
    const isNew = configStatus === 'not_configured'
    world.transportRoutes.add({
      id: routeId(key),
      instituteId,
      name,
      vehicleId: vehicleId(bus),
      driverId: driverId(bus),
      status: isInactive ? 'inactive' : 'active',
      configStatus,
      approvalStatus: isNew ? 'pending' : 'approved',
      lockedByUserId: isLocked ? 'Vidya Hegde' : null,
      lockedAt: isLocked ? timeOn(addDays(today(), -120), '15:20') : null,
      setupFinishedAt: isNew ? null : before,
      submission: { at: isNew ? ago(26 * 60) : before, rejectReason: null },
    })
    for (const [index, stopName] of stops.entries()) {
      const approvalStatus = PENDING_STOPS.includes(stopName)
        ? 'pending'
        : stopName === REJECTED_STOP
          ? 'rejected'
          : 'approved'
      // Pending stops are a few hours old and five minutes apart: position 6 was submitted 160
      // minutes ago, position 7 155 minutes ago. All others date from the setup of the route.
      const createdAt = approvalStatus === 'pending' ? ago(190 - index * 5) : before
      // Stops lead from the far end to the school, on a road that is not quite straight.
      const share = (stops.length - index) / stops.length
      // Added to the latitude and taken from the longitude, so the stops alternate between two
      // sides of the straight line. The fourth of seven stops on the lake route has a share of
      // 4/7, which puts it about 0.0115 degrees south and 0.0206 degrees east of the school. The
      // last stop still has a share of 1/7, so no stop lies at the school itself.
      const bend = index % 2 === 0 ? 0.0016 : -0.0012
      // Some positions differ on purpose of the data: the second stop of a route has its own
      // radius, and the fourth has an empty location label. The label turns the name of the north
      // route into "North Road".
      const stop: Stop = {
        id: stopId(stopName),
        instituteId,
        routeId: routeId(key),
        name: stopName,
        kind: stopName === 'Bus Park' ? 'parking' : 'stop',
        locationLabel: index === 3 ? '' : `${stopName}, ${name.replace(' · AM', ' Road')}, Ashapur`,
        latitude: Number((SCHOOL.latitude + towards[0] * share + bend).toFixed(6)),
        longitude: Number((SCHOOL.longitude + towards[1] * share - bend).toFixed(6)),
        routeOrder: index + 1,
        notificationRadiusM: index === 1 ? 250 : null,
        approvalStatus,
        createdAt,
        submission: {
          at: createdAt,
          rejectReason: approvalStatus === 'rejected' ? 'The bus cannot stop on the bridge.' : null,
        },
      }
      world.transportStops.add(stop)
    }
  }
}

/** The street whose students take the bus of a route, by the key of the route. */
const STREETS = { lake: 'Lake Road', north: 'Temple Street', station: 'Station Road' }

/**
 * Seats students by the street in their address, and students without an address are passed over.
 * The enrollment id holds only the student id, so each student can have one enrollment, whatever
 * the route.
 */
function addRiders(world: World) {
  const students = world.students.where({ instituteId, status: 'active' })
  const livingOn = (street: string) => students.filter(({ address }) => address?.includes(street))
  // The extra fields come last and replace the defaults, which describe an approved, active seat.
  const seat = (studentId: string, key: string, stop: string | undefined, fields = {}) =>
    world.transportEnrollments.add({
      id: place.id(`transport-enrollment/${studentId}`),
      instituteId,
      studentId,
      routeId: routeId(key),
      pickupStopId: stop ? stopId(stop) : null,
      dropStopId: stop ? stopId(stop) : null,
      status: 'active',
      approvalStatus: 'approved',
      submission: { at: ago(200 * 24 * 60), rejectReason: null },
      ...fields,
    })

  for (const [key, street] of Object.entries(STREETS)) {
    // Leaves only stops where a child can be picked up: six on the lake route, six on the north
    // route and five on the station route.
    const stops = ROUTES.find((route) => route.key === key)!.stops.filter(
      (name) => name !== 'Bus Park' && name !== REJECTED_STOP && !PENDING_STOPS.includes(name),
    )
    // Takes residents 0, 4, 8 and so on, up to 40 of them. A street with fewer than 157 matching
    // students gives a shorter list, and then nobody is left without a stop.
    const riders = livingOn(street)
      .filter((_, index) => index % 4 === 0)
      .slice(0, 40)
    // The last rider of each bus has no stop yet.
    for (const [index, { id }] of riders.entries()) seat(id, key, index < 39 ? stops[index % stops.length] : undefined)
  }
  // The first resident asks for a seat on the north route, and the next three had one on the
  // inactive garden route. None of these seats is active, so the trips below ignore them.
  const [newcomer, ...former] = livingOn('Garden Street')
  const submission = { at: ago(75), rejectReason: null }
  seat(newcomer!.id, 'north', 'Clock Tower', { status: 'inactive', approvalStatus: 'pending', submission })
  for (const { id } of former.slice(0, 3)) seat(id, 'garden', 'Rose Garden', { status: 'ended' })
}

function addTrips(world: World) {
  // Gives back the stored trip, which the boarding marks need. The update time follows the start,
  // or is half an hour ago for a trip that has not started.
  const add = (key: string, bus: number, route: string, trip: Partial<Trip>) =>
    world.transportTrips.add({
      id: place.id(`trip/${key}`),
      instituteId,
      tripDate: today(),
      slot: 'morning',
      phase: 'running',
      finalized: false,
      isDelayed: false,
      startedAt: null,
      updatedAt: trip.startedAt ?? ago(30),
      vehicleId: vehicleId(bus)!,
      driverId: driverId(bus)!,
      routeId: routeId(route),
      latestLocation: null,
      timeline: [],
      served: 0,
      ...trip,
    })
  // Active seats only, including the rider who has no stop yet.
  const riders = (route: string) => world.transportEnrollments.where({ routeId: routeId(route), status: 'active' })

  // Kept in a constant, so that the start of the trip and its first timeline entry are exactly
  // equal.
  const departure = ago(14)
  const onTheRoad = add('station', 3, 'station', {
    startedAt: departure,
    timeline: entries('station', [departure, 'Trip started'], [ago(12), 'Left Station Square']),
  })
  const breakdown = ago(5)
  // The bus stands a little south of this stop, which on the north route means towards the school.
  const waterTower = world.transportStops.get(stopId('Water Tower'))!
  // The three stops served are the ones whose riders are marked as boarded further down. The key
  // matters too, because addEmergencies finds the trip by it.
  const delayed = add('north', 2, 'north', {
    startedAt: ago(21),
    updatedAt: breakdown,
    isDelayed: true,
    served: 3,
    latestLocation: {
      latitude: waterTower.latitude - 0.002,
      longitude: waterTower.longitude + 0.0004,
      capturedAt: breakdown,
    },
    timeline: entries(
      'north',
      [ago(21), 'Trip started'],
      [ago(9), 'Left Water Tower'],
      [breakdown, 'Delayed', 'The engine has stopped.', 'TRIP_DELAYED'],
    ),
  })
  const [start, jam, arrival] = ['06:50', '07:15', '07:52'].map((clock) => earlier(timeOn(today(), clock)))
  // Six stops served are all stops of the lake route except the bus park. The arrival time is also
  // used for the last update, the location and the dropped riders.
  const completed = add('lake', 1, 'lake', {
    phase: 'completed',
    finalized: true,
    startedAt: start!,
    updatedAt: arrival!,
    served: 6,
    latestLocation: { ...SCHOOL, capturedAt: arrival! },
    timeline: entries(
      'lake',
      [start!, 'Trip started'],
      [jam!, 'Delayed', 'Water on the road.', 'TRIP_DELAYED'],
      [arrival!, 'Arrived at school'],
    ),
  })
  // The second trip of the same bus today. It has not started, so it gets no marks.
  add('homeward', 1, 'lake', { slot: 'evening', phase: 'ready' })

  // By default the student boarded when the trip started and is still on the bus. The trip must
  // have a start time, because the update time is taken from it. A rider without a stop gets no
  // stop name.
  const mark = (trip: Trip, studentId: string, stop: string | null, fields: Partial<Mark>) =>
    world.boardingMarks.add({
      id: place.id(`mark/${trip.id}/${studentId}`),
      instituteId,
      tripId: trip.id,
      studentId,
      stopName: world.transportStops.get(stop)?.name ?? null,
      boardingStatus: 'boarded',
      droppingStatus: 'pending',
      boardedAt: trip.startedAt,
      droppedAt: null,
      updatedAt: trip.startedAt!,
      ...fields,
    })
  // The trip is over, so each rider gets a mark, also the one without a stop. The eighteenth rider
  // missed the bus, and all others were dropped at arrival.
  for (const [index, { studentId, pickupStopId }] of riders('lake').entries()) {
    const missed = { boardingStatus: 'not_boarded', droppingStatus: 'not_dropped', boardedAt: null }
    const arrived = { droppingStatus: 'dropped', droppedAt: arrival!, updatedAt: arrival! }
    mark(completed, studentId, pickupStopId, index === 17 ? missed : arrived)
  }
  // On the trips still running, only riders of the stops already passed are marked. With 40 riders
  // on each bus, that makes 8 for the station route and 21 for the north route. The others have no
  // mark yet.
  for (const [trip, route, stops] of [
    [onTheRoad, 'station', ['Station Square']],
    [delayed, 'north', ['North Gate', 'Sugar Mill', 'Water Tower']],
  ] as const)
    for (const { studentId, pickupStopId } of riders(route))
      if (stops.some((name) => stopId(name) === pickupStopId)) mark(trip, studentId, pickupStopId, {})

  // Needs at least four riders on the station route, because the fourth is the first one seated at
  // this stop.
  world.dailyExceptions.add({
    id: place.id('exception/today'),
    instituteId,
    // A student whose stop the bus has not reached yet.
    studentId: riders('station').find(({ pickupStopId }) => pickupStopId === stopId('Hospital'))!.studentId,
    exceptionType: 'NOT_RIDING',
    reason: 'At the dentist in the morning',
    serviceDate: today(),
  })
}

/**
 * The id is made from the route, so a route can have one emergency here. The bus must have a
 * driver: for bus 4 the position would be -1, and reading the name would fail.
 */
function addEmergencies(world: World) {
  const add = (
    bus: number,
    route: string,
    emergency: Pick<TransportEmergency, 'emergencyType' | 'createdAt'> & Partial<TransportEmergency>,
  ) =>
    world.transportEmergencies.add({
      id: place.id(`emergency/${route}`),
      instituteId,
      status: 'active',
      tripId: null,
      vehicleId: vehicleId(bus),
      vehicleNumber: `BUS-0${bus}`,
      driverName: DRIVERS[driverOf(bus)]!.name,
      routeName: ROUTES.find(({ key }) => key === route)!.name,
      note: null,
      latitude: null,
      longitude: null,
      timeline: [],
      ...emergency,
    })
  // Exists only after addTrips. The emergency repeats its location and is raised a minute after
  // the trip was marked as delayed.
  const trip = world.transportTrips.get(place.id('trip/north'))!
  add(2, 'north', {
    emergencyType: 'Breakdown',
    createdAt: ago(4),
    tripId: trip.id,
    note: 'The engine has stopped behind the water tower. Everybody is well.',
    latitude: trip.latestLocation!.latitude,
    longitude: trip.latestLocation!.longitude,
    timeline: entries('breakdown', [ago(4), 'Breakdown raised']),
  })
  // The resolved emergency lies twelve days back and has no trip, as only trips of today are
  // stored.
  const day = addDays(today(), -12)
  add(1, 'lake', {
    emergencyType: 'SOS',
    createdAt: timeOn(day, '07:21'),
    status: 'resolved',
    note: 'A child feels sick.',
    timeline: entries(
      'sickness',
      [timeOn(day, '07:21'), 'SOS raised'],
      [timeOn(day, '07:23'), 'Acknowledged by Vidya Hegde'],
      [timeOn(day, '07:58'), 'Resolved by Vidya Hegde', 'The parents met the bus at the school.'],
    ),
  })
}
