/*
 * Lays out the charts of the analytics dashboard in a fixed order. Most rows come from the
 * constant figures, while the attendance trend is passed in and the rates by grade are counted
 * here from the registers. The range shortens the charts by month; exam outcomes, student risk,
 * subjects and grades ignore it. Each series names the row field it draws through `dataKey`, so
 * renaming a field in the figures must be followed here.
 */
import { useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { percentText } from '../../dashboards/analytics/chartCards.ts'
import { SeriesChartCard } from '../../dashboards/analytics/SeriesChartCard.tsx'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { chartColor } from '../../shell/charts/chartLook.ts'
import { DonutChart } from '../../shell/charts/DonutChart.tsx'
import { rateAxis } from '../attendance/rateAxis.ts'
import { currentMonthSectionRates } from '../attendance/reportEngine.ts'
import type { DemoRange } from './AnalyticsDemoPage.tsx'
import { DEMO_MONTHS, EXAM_OUTCOMES, STUDENT_RISK, SUBJECT_PERFORMANCE } from './demoFigures.ts'
import { SubjectBars } from './SubjectBars.tsx'

/**
 * Spread first into the charts by month: rows are named by their `m` field, and `empty: false`
 * says that there are always rows to draw.
 */
const byMonth = { rowHead: 'Month', rowName: 'm', empty: false } as const

interface DemoChartsProps {
  /**
   * Cuts only the constant months; `attendance` must already be counted for the same range by the
   * caller.
   */
  range: DemoRange
  /**
   * `v` is a percentage. If each value is above 88, the chart keeps the fixed axis from 88 to 100;
   * otherwise `rateAxis` derives one from the values. A month at exactly 88 already leaves the
   * fixed axis, while an empty list keeps it, since `every` is true for no items.
   */
  attendance: { m: string; v: number }[]
}

/** The style sheet sizes the charts by their position, so the order matters. */
export function DemoCharts({ range, attendance }: DemoChartsProps) {
  // The function is passed, not called, so React runs it for the initial state only and not on
  // each render. The rates therefore stay as they were when the charts were mounted, also when the
  // range changes.
  const [sections] = useState(currentMonthSectionRates)
  // The last four rows are December to March. The fixed axes below fit the whole year: GPA runs
  // from 3.38 to 3.48 within 3.2 to 3.6, and collection from 76 to 94 within 60 to 100. Check them
  // when the figures change.
  const months = range === 'year' ? DEMO_MONTHS : DEMO_MONTHS.slice(-4)
  return (
    <div className="tv-demo-charts">
      <SeriesChartCard
        {...byMonth}
        title="Enrollment trend"
        hint={range === 'year' ? 'Headcount & new admissions' : 'Last 4 months'}
        rows={months}
        series={[
          { name: 'New admissions', dataKey: 'new', shape: 'bar', color: chartColor(2), isRight: true },
          { name: 'Total students', dataKey: 'students', shape: 'area', color: chartColor(0) },
        ]}
      />
      <AnalyticsChartCard
        title="Student risk profile"
        hint="Institute-wide"
        figures={[['Profile', 'Students'], ...STUDENT_RISK.map(({ name, value }) => [name, counted(value, 'student')])]}
      >
        <DonutChart parts={STUDENT_RISK.map((part) => ({ ...part, text: formatNumber(part.value) }))} />
      </AnalyticsChartCard>
      <SeriesChartCard
        {...byMonth}
        title="Attendance trend"
        hint="Monthly institute average % · target 93%"
        rows={attendance}
        series={[{ name: 'Attendance', dataKey: 'v', shape: 'area', color: chartColor(1) }]}
        axis={attendance.every(({ v }) => v > 88) ? [88, 100] : rateAxis(attendance.map(({ v }) => v))}
        levels={[{ value: 93, color: chartColor(3) }]}
        valueText={percentText}
      />
      <SeriesChartCard
        {...byMonth}
        title="GPA vs attendance"
        hint="Dual-axis correlation"
        rows={months}
        series={[
          {
            name: 'GPA (4.0 scale)',
            dataKey: 'gpa',
            shape: 'line',
            color: chartColor(0),
            // GPA is a grade and not a percentage, unlike the other line of this chart, so it
            // brings its own text: 3.4 would read "3.40".
            valueText: (value) => value.toFixed(2),
          },
          { name: 'Attendance %', dataKey: 'att', shape: 'line', color: chartColor(1), isDashed: true, isRight: true },
        ]}
        axis={[3.2, 3.6]}
        rightAxis={[88, 100]}
        valueText={percentText}
      />
      <SeriesChartCard
        {...byMonth}
        title="Fee collection"
        hint="% of term target collected"
        rows={months}
        series={[{ name: 'Collected', dataKey: 'collected', shape: 'bar', color: chartColor(0) }]}
        axis={[60, 100]}
        levels={[{ value: 90, color: chartColor(2) }]}
        valueText={percentText}
      />
      <SeriesChartCard
        title="Exam outcomes"
        hint="Pass rate & average score by term"
        empty={false}
        rows={EXAM_OUTCOMES}
        rowHead="Term"
        rowName="term"
        series={[
          {
            name: 'Pass rate',
            dataKey: 'pass',
            shape: 'bar',
            color: chartColor(1),
            // Names the rate in its text, for example "94.8% pass", to tell it from the average
            // score beside it.
            valueText: (value) => `${value}% pass`,
          },
          { name: 'Avg score', dataKey: 'avg', shape: 'line', color: chartColor(4), isRight: true },
        ]}
        axis={[80, 100]}
        rightAxis={[60, 80]}
        valueText={percentText}
      />
      <SeriesChartCard
        {...byMonth}
        title="Parent Harbelle engagement"
        hint="Active families %"
        rows={months}
        series={[{ name: 'Engagement', dataKey: 'engagement', shape: 'area', color: chartColor(4) }]}
        axis={[60, 80]}
        valueText={percentText}
      />
      <SeriesChartCard
        {...byMonth}
        title="Complaint resolution SLA"
        hint="Resolved within SLA %"
        rows={months}
        series={[
          { name: 'SLA met', dataKey: 'resolved', shape: 'line', color: chartColor(1) },
          {
            name: 'Open',
            dataKey: 'open',
            shape: 'line',
            color: chartColor(3),
            isDashed: true,
            isRight: true,
            // Open tickets are a count, so they need words of their own and the right-hand axis;
            // the left one runs from 80 to 100 percent, and the counts from 5 to 14.
            valueText: (value) => counted(value, 'ticket'),
          },
        ]}
        axis={[80, 100]}
        levels={[{ value: 90, color: chartColor(2) }]}
        valueText={percentText}
      />
      <SeriesChartCard
        {...byMonth}
        title="Harbelle app adoption"
        hint="Monthly active users by portal"
        rows={months}
        series={[
          { name: 'Parent', dataKey: 'parent', shape: 'line', color: chartColor(0) },
          { name: 'Teacher', dataKey: 'teacher', shape: 'line', color: chartColor(1) },
          { name: 'Student', dataKey: 'student', shape: 'line', color: chartColor(4) },
        ]}
        axis={[40, 100]}
        valueText={percentText}
      />
      <SubjectBars title="Subject performance" hint="Average score & pass rate" subjects={SUBJECT_PERFORMANCE} />
      <SeriesChartCard
        title="Attendance by grade"
        hint="Current month"
        empty={sections.length === 0 && 'No classes with students on this device.'}
        rows={sections}
        rowHead="Class"
        rowName="grade"
        series={[{ name: 'Attendance', dataKey: 'attendance', shape: 'bar', color: chartColor(1) }]}
        isPercent
        valueText={percentText}
      />
    </div>
  )
}
