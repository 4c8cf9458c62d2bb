import { useTransportDailyExceptionsQuery } from '../../data/transport/transportExceptions.ts'
import { useTransportBoardingMarksQuery } from '../../data/transport/transportTrips.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { useToday } from '../../shell/useClock.ts'
import { LiveNotice } from '../LiveNotice.tsx'
import { useNow } from '../useNow.ts'
import { BoardingMarksPanel } from './BoardingMarksPanel.tsx'
import { DailyExceptionsPanel } from './DailyExceptionsPanel.tsx'
import './trips.css'

export const component = institutePage({ trip: 'all' }, function AttendanceView({ instituteId, filters, setFilters }) {
  const today = useToday()
  const now = useNow()
  const exceptions = useTransportDailyExceptionsQuery(instituteId, today)
  const marks = useTransportBoardingMarksQuery(instituteId, today)
  // Leave out lists without data, because each of them shows its own message.
  const read = [exceptions, marks].filter(({ data }) => data !== undefined)
  return (
    <PageStack>
      <LiveNotice queries={read} now={now} />
      <DailyExceptionsPanel instituteId={instituteId} query={exceptions} />
      <BoardingMarksPanel
        instituteId={instituteId}
        today={today}
        query={marks}
        tripId={filters.trip}
        onTrip={(trip) => setFilters({ trip })}
      />
    </PageStack>
  )
})
