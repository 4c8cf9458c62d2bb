/*
 * Draws the analytics dashboard: a range switch, a row of key figures, insight cards and the
 * charts. The chosen range is held here and goes two ways, into the attendance count and down to
 * the charts. The other key figures come from the constant demonstration data and stay the same
 * when the range changes.
 */
import { useMemo, useState } from 'react'
import { formatNumber } from '../../core/format/numbers.ts'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { attendanceTrendPoints } from '../attendance/reportEngine.ts'
import { DemoCharts } from './DemoCharts.tsx'
import { DEMO_MONTHS, EXAM_OUTCOMES, INSIGHTS } from './demoFigures.ts'

/**
 * Shared with the charts, which cut their months by it; the values must match those of RANGES.
 */
export type DemoRange = 'term' | 'year'

const RANGES = [
  { value: 'term', label: 'Current term' },
  { value: 'year', label: 'Full year' },
] as const

/**
 * Relies on the months being in school-year order, with March last.
 */
const march = DEMO_MONTHS.at(-1)!
/**
 * Computed once when the module loads, over the full year whatever the range: 41.28 / 12 = 3.44.
 */
const averageGpa = DEMO_MONTHS.reduce((sum, { gpa }) => sum + gpa, 0) / DEMO_MONTHS.length

/** A dashboard of invented figures, except for attendance, which is counted from the registers on this device. */
function AnalyticsDemoPage() {
  const [range, setRange] = useState<DemoRange>('year')
  // Counted again only when the range changes. The card reads the last point as the current month
  // and shows 0% if there are no points.
  const attendance = useMemo(() => attendanceTrendPoints(range), [range])
  return (
    <PageStack>
      <SegmentedControl label="Months" value={range} onChange={setRange} options={RANGES} />
      <KpiGrid cols={6}>
        <KpiCard label="Total students" value={formatNumber(march.students)} delta="+124 YTD" tone="up" />
        <KpiCard label="Avg GPA" value={averageGpa.toFixed(2)} delta="+0.18" tone="up" />
        <KpiCard label="Attendance" value={`${attendance.at(-1)?.v ?? 0}%`} delta="This month" tone="up" />
        <KpiCard label="Fee collection" value={`${march.collected}%`} delta="Of target" tone="up" />
        <KpiCard label="Exam pass rate" value={`${EXAM_OUTCOMES.at(-1)!.pass}%`} delta="Pre-board" tone="up" />
        <KpiCard label="Parent app use" value={`${march.engagement}%`} delta="+6% YoY" tone="up" />
      </KpiGrid>
      <ul className="tv-demo-insights">
        {INSIGHTS.map(({ title, body, tone }) => (
          <li key={title} className={`tv-demo-insight tv-demo-insight--${tone}`}>
            <strong>{title}</strong>
            <p className="tv-muted tv-text-small">{body}</p>
          </li>
        ))}
      </ul>
      <DemoCharts range={range} attendance={attendance} />
    </PageStack>
  )
}

export { AnalyticsDemoPage as component }
