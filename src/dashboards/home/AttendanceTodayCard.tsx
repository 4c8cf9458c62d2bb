/*
 * Combines three sources into today's attendance: the registers, the section sizes and the student
 * total from the analytics summary. The registers are essential, since without them no figure is
 * worked out. The other two serve to tell how many students are not marked, and the section sizes
 * are requested last.
 */
import { useEffect, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { QueryOutcome } from '../../core/query/result.ts'
import { scheduleIdleTask } from '../../core/timing/idleTask.ts'
import { useAttendanceRegistersQuery } from '../../data/attendance/attendance.ts'
import { useSectionSizesQuery } from '../../data/attendance/sectionSizes.ts'
import { useAnalyticsSummaryQuery } from '../../data/dashboards/analytics.ts'
import { attendanceOf, attendanceToday } from './attendanceToday.ts'
import { InsightCard } from './InsightCard.tsx'
import { metricOf } from './metric.ts'
import { ShareBar } from './ShareBar.tsx'

export function AttendanceTodayCard({ instituteId, today }: { instituteId: Uuid; today: DateKey }) {
  const registers = useAttendanceRegistersQuery(instituteId, { attendanceDate: today })
  // Counting the students of each section takes all enrollments, a long response, so the rest of Home loads first.
  const [isIdle, setIsIdle] = useState(false)
  // The arrow hands the scheduler's return value to React as the effect's cleanup, so keep it an
  // expression.
  useEffect(() => scheduleIdleTask(() => setIsIdle(true)), [])
  const sections = useSectionSizesQuery(instituteId, isIdle)
  const allStudents = useAnalyticsSummaryQuery(instituteId).data?.summary?.students
  // Undefined until the registers arrive. It is worked out again on each render, so the figures
  // sharpen as the other two answers come in.
  const day = registers.data && attendanceToday(registers.data.items, sections.data?.items, allStudents)
  // True if a not-marked figure already exists although the section sizes are still pending.
  const isEstimated = sections.isPending && day?.notMarked !== undefined
  // Chooses whose loading or error state the "Not marked" row shows. With an estimate at hand it
  // follows the registers, so the figure appears at once; without one it follows the section
  // sizes. If the registers are missing, it follows them in any case.
  const source: QueryOutcome<unknown> = registers.data && !isEstimated ? sections : registers
  const figure = (name: 'present' | 'absent') => metricOf(registers, () => day?.[name])
  return (
    <InsightCard
      title="Student Attendance Today"
      {...attendanceOf(today)}
      isWide
      rows={[
        { label: 'Present', metric: figure('present') },
        { label: 'Absent', metric: figure('absent') },
        {
          label: 'Not marked',
          metric: metricOf(source, () => day?.notMarked),
          hint: 'Students in sections without a submitted register.',
        },
        {
          label: 'Attendance %',
          metric: metricOf(registers, () => day?.rate, 'No register has been submitted yet today.'),
          hint: 'Of students marked, not counting those on leave.',
        },
      ]}
    >
      <ShareBar
        shares={[
          ['good', day?.present],
          ['bad', day?.absent],
          ['open', day?.notMarked],
        ]}
      />
    </InsightCard>
  )
}
