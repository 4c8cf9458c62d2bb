import type { TransportDriverDto } from '../../src/data/transport/transportDrivers.ts'
import type { TransportEnrollmentDto } from '../../src/data/transport/transportEnrollmentRecords.ts'
import type { TransportRouteDto, TransportStopDto } from '../../src/data/transport/transportRoutes.ts'
import type { TransportSettingsDto } from '../../src/data/transport/transportSettings.ts'
import type { BoardingMark, TransportTrip } from '../../src/data/transport/transportTrips.ts'
import type { HashedSecret } from '../kit/secrets.ts'
import { without } from '../kit/without.ts'

export type Driver = Omit<TransportDriverDto, 'hasAppPin'> & { appPin: HashedSecret | null }

/** What a driver sent for a decision, and what was said to it. */
type Submitted<T> = T & { submission: { at: string; rejectReason: string | null } }

export type Route = Submitted<TransportRouteDto>
export type Stop = Submitted<TransportStopDto>
export type Rider = Submitted<TransportEnrollmentDto>

/** The record as it goes out. */
export const answer = <T extends Submitted<object>>(record: T) => without(record, 'submission')

/** The id is the institute's. */
export type SavedTransportSettings = TransportSettingsDto & { id: string }

type TripRecord = 'id' | 'instituteId' | 'tripDate' | 'slot' | 'phase' | 'finalized' | 'isDelayed' | 'startedAt'

/** Names, stops and progress are worked out from the other records. */
export type Trip = Pick<
  TransportTrip,
  TripRecord | 'updatedAt' | 'vehicleId' | 'driverId' | 'routeId' | 'latestLocation' | 'timeline'
> & {
  /** How many stops have been served. Both this and the location are computed while the bus drives. */
  served: number
}

/** The student's name comes from the student. */
export type Mark = Omit<BoardingMark, 'studentName'> & { instituteId: string }
