import type { TransportDriverDto } from '../../src/data/transport/transportDrivers.ts'
import type { TransportEnrollmentDto } from '../../src/data/transport/transportEnrollmentRecords.ts'
import type { TransportRouteDto, TransportStopDto } from '../../src/data/transport/transportRoutes.ts'
import type { TransportSettingsDto } from '../../src/data/transport/transportSettings.ts'
import type { BoardingMark, TransportTrip } from '../../src/data/transport/transportTrips.ts'
import type { HashedSecret } from '../kit/secrets.ts'
import { without } from '../kit/without.ts'

export type Driver = Omit<TransportDriverDto, 'hasAppPin'> & { appPin: HashedSecret | null }

/** A record that a driver submitted for review, with the time and the reason for a rejection. */
type Submitted<T> = T & { submission: { at: string; rejectReason: string | null } }

export type Route = Submitted<TransportRouteDto>
export type Stop = Submitted<TransportStopDto>
export type Rider = Submitted<TransportEnrollmentDto>

/** The record as sent to clients. */
export const answer = <T extends Submitted<object>>(record: T) => without(record, 'submission')

/** `id` is the id of the institute. */
export type SavedTransportSettings = TransportSettingsDto & { id: string }

type TripRecord = 'id' | 'instituteId' | 'tripDate' | 'slot' | 'phase' | 'finalized' | 'isDelayed' | 'startedAt'

/** A trip as stored. Names, stops and progress are calculated from other records. */
export type Trip = Pick<
  TransportTrip,
  TripRecord | 'updatedAt' | 'vehicleId' | 'driverId' | 'routeId' | 'latestLocation' | 'timeline'
> & {
  /** Number of stops served. While the bus is driving, this and the location are calculated instead. */
  served: number
}

/** A boarding mark as stored: without the student's name, which is read from the student's record. */
export type Mark = Omit<BoardingMark, 'studentName'> & { instituteId: string }
