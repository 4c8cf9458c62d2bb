/*
 * Counts three kinds of unfinished academic work: draft attendance registers, submitted marks and
 * missing diaries. Each row has its own query and turns it into a figure through `metricOf`, so
 * one slow or failed request does not hold back the other rows.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DateKey, daysBefore } from '../../core/format/dates.ts'
import { useSubmittedMarksCountQuery } from '../../data/assessment/marks.ts'
import { useAttendanceRegistersQuery } from '../../data/attendance/attendance.ts'
import { useMissingDiariesQuery } from '../../data/diary.ts'
import { attendanceOf } from './attendanceToday.ts'
import { InsightCard } from './InsightCard.tsx'
import { metricOf } from './metric.ts'
import { useOpenPages } from './useOpenPages.ts'

export function AcademicProgressCard({ instituteId, today }: { instituteId: Uuid; today: DateKey }) {
  const openPages = useOpenPages()
  // The last argument ties the request to the user's access to the attendance page. The marks
  // query below is tied to its page in the same way.
  const registers = useAttendanceRegistersQuery(
    instituteId,
    { attendanceDate: today },
    openPages.has('/student-attendance'),
  )
  const marks = useSubmittedMarksCountQuery(instituteId, openPages.has('/marks'))
  // Asks about the day before `today`, as the row's hint says. It has no access flag here;
  // `AdministratorOverview` renders this card only if the diary page is open.
  const diary = useMissingDiariesQuery(instituteId, daysBefore(today, 1))
  return (
    <InsightCard
      title="Academic Progress Snapshot"
      to="/diary"
      rows={[
        {
          label: 'Incomplete attendance',
          metric: metricOf(registers, ({ items }) => items.filter(({ status }) => status === 'draft').length),
          hint: 'Attendance registers still need completion.',
          ...attendanceOf(today),
        },
        {
          label: 'Pending marks',
          metric: metricOf(marks, ({ count }) => count),
          hint: 'Submitted marks waiting for review.',
          to: '/marks',
        },
        {
          label: 'Pending diary',
          metric: metricOf(diary, ({ items }) => items.length),
          hint: 'Teachers who have not submitted yesterday’s diary.',
        },
      ]}
    />
  )
}
