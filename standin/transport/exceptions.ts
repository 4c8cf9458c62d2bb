/*
 * Keeps the reports that a student does not ride on a day. `reportNotRiding` creates them and
 * ensures one per institute, student and day. Creating and deleting both call `touchTrips` last,
 * so that a page which reloads finds the list already changed.
 */
import type { TransportDailyException } from '../../src/data/transport/transportExceptions.ts'
import type { Api } from '../kit/api.ts'
import { day, idOf, isDay, nullable, oneOf, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { invalid } from '../kit/refusal.ts'
import { today } from '../kit/time.ts'
import type { World } from '../world.ts'

/** Marks the student's trips as changed, because an open trip page then reloads its participants. */
function touchTrips(world: World, { studentId, serviceDate: tripDate }: TransportDailyException) {
  // A change without fields is enough to renew the trip's `updatedAt`. A student without an active
  // enrollment touches no trips.
  for (const { routeId } of world.transportEnrollments.where({ studentId, status: 'active' }))
    for (const { id } of world.transportTrips.where({ routeId, tripDate })) world.transportTrips.change(id, {})
}

type NewException = Omit<TransportDailyException, 'id' | 'exceptionType'>

/** Records that a student does not ride on a day. If this was already reported, returns the existing exception. */
export function reportNotRiding(world: World, { reason, ...place }: NewException): TransportDailyException {
  // `place` leaves out the reason, so a second report with a different reason still finds the
  // first, whose reason stays.
  const [known] = world.dailyExceptions.where(place)
  if (known) return known
  const exception = world.dailyExceptions.save({ id: newId(), ...place, exceptionType: 'NOT_RIDING', reason })
  touchTrips(world, exception)
  return exception
}

export function dailyExceptions(api: Api) {
  api.get('/transport/daily-exceptions', (call) => {
    const date = call.query('date')
    if (!isDay(date)) throw invalid({ date: 'must be a date such as 2026-06-05' })
    return call.records(call.world.dailyExceptions, 'studentId').filter(({ serviceDate }) => serviceDate === date)
  })

  api.post('/transport/daily-exceptions', (call) => {
    // The institute comes first, because the rest of the body is read with it.
    const instituteId = call.bodyInstitute()
    // The shape is built on each request, so the default date is the current day and not the day
    // the server started.
    const { studentId, serviceDate, notes } = call.body(
      {
        studentId: idOf('students'),
        exceptionType: oneOf('NOT_RIDING'),
        serviceDate: orElse(day, today()),
        notes: orElse(nullable(text({ min: 0, max: 1000 })), null),
      },
      instituteId,
    )
    return reportNotRiding(call.world, { instituteId, studentId, serviceDate, reason: notes })
  })

  api.delete('/transport/daily-exceptions/:id', (call) => {
    const exception = call.recordToDelete(call.world.dailyExceptions)
    // With nothing to delete, the request ends quietly and no trip is touched.
    if (!exception) return
    call.world.dailyExceptions.delete(exception.id)
    // The deleted exception is still needed here for its student and date.
    touchTrips(call.world, exception)
  })
}
