import { useState } from 'react'
import { todayInTimeZone } from '../../core/format/dates.ts'
import { useTransportRealtime } from '../../data/transport/useTransportRealtime.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { BoardingMarksPanel } from './BoardingMarksPanel.tsx'
import { DailyExceptionsPanel } from './DailyExceptionsPanel.tsx'
import './trips.css'

export const component = institutePage({ trip: 'all' }, function AttendanceView({ instituteId, filters, setFilters }) {
  useTransportRealtime(instituteId)
  const [today] = useState(() => todayInTimeZone())
  return (
    <PageStack>
      <DailyExceptionsPanel instituteId={instituteId} today={today} />
      <BoardingMarksPanel
        instituteId={instituteId}
        today={today}
        tripId={filters.trip}
        onTrip={(trip) => setFilters({ trip })}
      />
    </PageStack>
  )
})
