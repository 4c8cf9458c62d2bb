/*
 * Draws teacher and student leave per month as stacked bars made of plain elements. `leaveMonths`
 * turns the requests into months, and each part of a bar gets its share of the highest month as a
 * CSS variable. The bars are hidden from screen readers, and the same numbers go to the chart card
 * as rows of figures.
 */
import type { CSSProperties } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { AnalyticsChartCard } from '../shell/charts/AnalyticsChartCard.tsx'
import { AnalyticsChartLegend } from '../shell/charts/AnalyticsChartLegend.tsx'
import { chartColor } from '../shell/charts/chartLook.ts'
import { useToday } from '../shell/useClock.ts'
import { leaveMonths } from './leaveFigures.ts'
import { useLeaveFigures } from './useLeaveFigures.ts'

const STUDENT = 'Student (Harbelle)'
const TEACHER = 'Teacher (Admin)'
/**
 * Shared by bars and legend, so that their colours cannot differ.
 */
const COLORS = { teacher: chartColor(0), student: chartColor(3) }
const LEGEND = [
  { label: STUDENT, color: COLORS.student },
  { label: TEACHER, color: COLORS.teacher },
]

/** Drawn without the chart library, which is too large to load for six bars. */
export function LeaveTrends({ instituteId }: { instituteId: Uuid | null }) {
  // `figures` only tells whether there is data yet, for the '…' placeholder; the bars are made
  // from `requests`.
  const { requests, figures } = useLeaveFigures(instituteId)
  const months = leaveMonths(requests, useToday())
  // The largest month total of both groups. With totals of 3, 8 and 5 it is 8, so a part of 2 gets
  // the share 0.25. The 1 prevents a division by zero when no month has any leave.
  const highest = Math.max(1, ...months.map(({ teacher, student }) => teacher + student))
  // Gives false for a count of 0, which React draws as nothing. Since `highest` comes from totals,
  // the two shares of a month add up to 1 at most.
  const part = (name: string, count: number, color: string) =>
    count > 0 && (
      <div
        className="tv-leave-bar__part"
        style={{ '--tv-leave-share': count / highest, background: color } as CSSProperties}
        title={`${name}: ${count}`}
      />
    )

  return (
    <AnalyticsChartCard
      title="Monthly trends"
      hint="Student (Harbelle) vs teacher (Admin)"
      empty={!figures && '…'}
      figures={[['Month', TEACHER, STUDENT], ...months.map(({ label, teacher, student }) => [label, teacher, student])]}
    >
      <div aria-hidden="true" className="tv-leave-bars">
        {months.map(({ key, label, teacher, student }) => (
          <div key={key} className="tv-leave-bar">
            <div className="tv-leave-bar__parts">
              {part('Teacher', teacher, COLORS.teacher)}
              {part('Student', student, COLORS.student)}
            </div>
            <div className="tv-text-tiny tv-muted">{label}</div>
            <div className="tv-text-small tv-strong tv-number">{teacher + student}</div>
          </div>
        ))}
      </div>
      <AnalyticsChartLegend items={LEGEND} />
    </AnalyticsChartCard>
  )
}
