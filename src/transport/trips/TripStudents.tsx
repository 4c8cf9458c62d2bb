import type { ReactNode } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  cancelTransportDailyException,
  createTransportDailyException,
} from '../../data/transport/transportExceptions.ts'
import type { BoardingMark, TransportTrip, TripParticipants } from '../../data/transport/transportTrips.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'

type Participant = TripParticipants['participants'][number]
type Mark = Pick<BoardingMark, 'boardingStatus' | 'droppingStatus'>

interface TripStudentsProps {
  instituteId: Uuid | null
  trip: TransportTrip
  /** Undefined until loaded. */
  riders: TripParticipants | undefined
  isLoading: boolean
  marks: readonly BoardingMark[]
}

/** The students expected on the trip, and who has got on and off. */
export function TripStudents({ instituteId, trip, riders, isLoading, marks }: TripStudentsProps) {
  // A student's later mark replaces an earlier one.
  const markOf = new Map(marks.flatMap((mark) => (mark.tripId === trip.id ? [[mark.studentId, mark] as const] : [])))
  return (
    <Card>
      <CardHeader
        title="Students"
        hint={`${riders?.expectedOnboardCount ?? '…'} expected onboard · ${riders?.notRidingCount ?? '…'} not riding`}
      />
      {isLoading && <ListSkeleton label="Loading students…" />}
      {riders?.participants.length === 0 && (
        <CardBody className="tv-text-small tv-muted">No enrolled students on this route.</CardBody>
      )}
      <ul className="tv-trip-students">
        {riders?.participants.map((participant) => (
          <TripStudent key={participant.studentId} participant={participant} mark={markOf.get(participant.studentId)}>
            {instituteId && <SeatButton instituteId={instituteId} tripDate={trip.tripDate} participant={participant} />}
          </TripStudent>
        ))}
      </ul>
    </Card>
  )
}

interface TripStudentProps {
  participant: Participant
  mark: Mark | undefined
  children: ReactNode
}

function TripStudent({ participant, mark, children }: TripStudentProps) {
  // A click on "Remove today" replaces the button with one that adds the student back. Ignore clicks for a moment then,
  // so that a double click does not press the new button.
  const around = useMovedRows<HTMLLIElement>([String(participant.notRidingToday)])
  return (
    <li ref={around} className="tv-trip-student">
      <div className="tv-grow">
        <p className="tv-strong tv-truncate">{participant.studentName}</p>
        <SeatText participant={participant} mark={mark} />
      </div>
      {children}
    </li>
  )
}

const STATUS_LOOKS: Record<string, string> = {
  boarded: 'tv-success-text',
  dropped: 'tv-success-text',
  not_boarded: 'tv-danger-text',
  not_dropped: 'tv-danger-text',
}
const statusText = (status = 'pending') => <span className={STATUS_LOOKS[status]}>{status.replace('_', ' ')}</span>

const SeatText = ({ participant, mark }: { participant: Participant; mark: Mark | undefined }) => (
  <p className="tv-text-small tv-muted">
    Boarding: {statusText(mark?.boardingStatus)} · Drop: {statusText(mark?.droppingStatus)}
    {participant.notRidingToday && ' · Not riding today'}
  </p>
)

interface SeatButtonProps {
  instituteId: Uuid
  tripDate: string
  participant: Participant
}

/** Removes a student from today's trips, or adds them back. The seat on the route is kept. */
function SeatButton({ instituteId, tripDate, participant }: SeatButtonProps) {
  const { studentId, studentName, notRidingToday, exceptionId } = participant
  const { busy, write } = useWrite('transport')

  const remove = () =>
    createTransportDailyException({
      instituteId,
      studentId,
      serviceDate: tripDate,
      notes: "Admin removed from today's trip",
    })

  if (!notRidingToday)
    return (
      <Button
        type="button"
        size="sm"
        variant="outline"
        loading={busy}
        aria-label={`Remove today: ${studentName}`}
        onClick={() =>
          void write(remove, {
            done: `${studentName} removed from today's trip`,
            failed: 'Could not remove student',
          })
        }
      >
        Remove today
      </Button>
    )
  return (
    <Button
      type="button"
      size="sm"
      loading={busy}
      aria-label={`Cancel exception: ${studentName}`}
      onClick={() =>
        exceptionId &&
        void write(() => cancelTransportDailyException(exceptionId), {
          done: `${studentName} restored for today`,
          failed: 'Could not cancel exception',
        })
      }
    >
      Cancel exception
    </Button>
  )
}
