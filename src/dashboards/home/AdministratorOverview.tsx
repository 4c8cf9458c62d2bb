/*
 * Assembles the Home cards for administrators, each only if its page is open to the user. The
 * queries live inside the cards, so a card that is left out sends no requests of its own.
 * Attendance is rendered at once, while the other three wait in `WhenSeen`, each with its own name
 * and a height.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { AcademicProgressCard } from './AcademicProgressCard.tsx'
import { AttendanceTodayCard } from './AttendanceTodayCard.tsx'
import { FeeCollectionCard } from './FeeCollectionCard.tsx'
import { PendingApprovalsCard } from './PendingApprovalsCard.tsx'
import { useOpenPages } from './useOpenPages.ts'
import { WhenSeen } from './WhenSeen.tsx'

/**
 * Both props are required here, so callers must have an institute before rendering this section.
 */
export function AdministratorOverview({ instituteId, today }: { instituteId: Uuid; today: DateKey }) {
  const openPages = useOpenPages()
  return (
    <section aria-label="Administrator overview" className="tv-home-insights">
      {openPages.has('/student-attendance') && <AttendanceTodayCard instituteId={instituteId} today={today} />}
      {openPages.has('/fees') && (
        // The card reads all students and payments of the year, so render it only once it is on screen.
        <WhenSeen name="fees" height="6.75rem">
          <FeeCollectionCard instituteId={instituteId} />
        </WhenSeen>
      )}
      {openPages.has('/leave') && (
        <WhenSeen name="approvals" height="9.5rem">
          <PendingApprovalsCard instituteId={instituteId} />
        </WhenSeen>
      )}
      {openPages.has('/diary') && (
        <WhenSeen name="progress" height="9.5rem">
          <AcademicProgressCard instituteId={instituteId} today={today} />
        </WhenSeen>
      )}
    </section>
  )
}
