import { Bus, BusFront, Clock, IdCard, Navigation, Route, SatelliteDish, Siren, UserCheck, Users } from 'lucide-react'
import type { TransportAnalyticsSnapshot } from '../../data/transport/transportAnalytics.ts'
import type { TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import type { TransportTrip } from '../../data/transport/transportTrips.ts'
import type { TransportSnapshot } from '../snapshot.ts'
import { toView } from '../toView.ts'
import { isOpenEmergency, isTripActive, isTripDelayed, isTripGpsStale } from '../trips/tripStates.ts'

/** The data behind the figures. Each value is missing while it is loading, and if it could not be loaded. */
export interface OperationsData {
  analytics?: TransportAnalyticsSnapshot
  /** True if the analytics could not be refetched. The lists are then newer. */
  isOutdated?: boolean
  trips?: readonly TransportTrip[]
  emergencies?: readonly Pick<TransportEmergency, 'status'>[]
  fleet?: { [List in keyof TransportSnapshot]: readonly unknown[] }
  enrollments?: readonly Pick<TransportEnrollmentItem, 'status'>[]
}

const countDifferent = (values: readonly unknown[]) => new Set(values).size

/**
 * The day's ten figures, each with a link to what it counts. The analytics take priority over counting the lists,
 * unless they are outdated.
 */
export function operationsFigures(
  { analytics, isOutdated = false, trips, emergencies, fleet, enrollments }: OperationsData,
  now: number,
) {
  const active = trips?.filter(isTripActive)
  const pick = (counted: number | undefined, listed: number | undefined) =>
    isOutdated ? (listed ?? counted) : (counted ?? listed)
  return [
    {
      label: 'Active buses',
      icon: Bus,
      value: pick(analytics?.activeBuses, active && countDifferent(active.map(({ vehicleId }) => vehicleId))),
      tone: 'success',
      link: toView('trips', { trips: 'active' }),
    },
    {
      label: 'Total buses',
      icon: BusFront,
      value: pick(analytics?.totalVehicles, fleet?.vehicles.length),
      link: toView('vehicles'),
    },
    {
      label: 'Active drivers',
      icon: UserCheck,
      value: pick(analytics?.activeDrivers, active && countDifferent(active.map(({ driverId }) => driverId))),
      link: toView('trips', { trips: 'active' }),
    },
    {
      label: 'Total drivers',
      icon: IdCard,
      value: pick(analytics?.totalDrivers, fleet?.drivers.length),
      link: toView('drivers'),
    },
    {
      label: 'Students using transport',
      icon: Users,
      value: pick(
        analytics?.studentsUsingTransport ?? analytics?.activeEnrollments,
        enrollments?.filter(({ status }) => status === 'active').length,
      ),
      link: toView('students'),
    },
    {
      label: 'Active trips',
      icon: Navigation,
      value: pick(analytics?.activeTrips, active?.length),
      tone: 'warning',
      link: toView('trips', { trips: 'active' }),
    },
    {
      label: 'Delayed trips',
      icon: Clock,
      value: pick(analytics?.delayedTrips, active?.filter(isTripDelayed).length),
      tone: 'warning',
      link: toView('trips', { trips: 'delayed' }),
    },
    {
      label: 'Emergencies',
      icon: Siren,
      value: pick(analytics?.openEmergencies, emergencies?.filter(isOpenEmergency).length),
      tone: 'danger',
      link: toView('emergencies'),
    },
    {
      label: 'Buses with stale GPS',
      icon: SatelliteDish,
      value: pick(analytics?.busesWithStaleGps, trips?.filter((trip) => isTripGpsStale(trip, now)).length),
      tone: 'danger',
      link: toView('trips', { trips: 'gps_stale' }),
    },
    { label: 'Routes', icon: Route, value: pick(analytics?.totalRoutes, fleet?.routes.length), link: toView('routes') },
  ] as const
}
