/*
 * Shows how attendance developed over the academic year and which sections and students stand out
 * this month. All figures come from the report engine in one reading when the view mounts, so the
 * cards, chart and lists describe the same moment. The monthly series feeds the chart and the
 * latest percentage, while the two insight lists feed both their own cards and the counts above
 * them. The view only displays these results and links to the reports for anything more detailed.
 */
import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { useState } from 'react'
import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import { percentText } from '../../dashboards/analytics/chartCards.ts'
import { SeriesChartCard } from '../../dashboards/analytics/SeriesChartCard.tsx'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { CRITICAL_RATE, GOOD_RATE } from './bands.ts'
import { rateAxis } from './rateAxis.ts'
import {
  academicYearRange,
  buildMonthlyAttendanceSeries,
  listFrequentAbsentees,
  listLowAttendanceSections,
} from './reportEngine.ts'
import { rangeText } from './reportKinds.tsx'
import { listDirectoryReportSections } from './reportSections.ts'

/**
 * Gathers everything the view needs from one set of sections, so the trend and the lists cannot
 * differ in which sections they cover. The trend uses the whole range, while the two lists use the
 * shorter one made from it.
 */
function readFigures() {
  const year = academicYearRange()
  // Ends on the same day as the year's range but begins at the start of the month, so early in a
  // month the lists rest on only a few days.
  const month = { from: year.monthStart, to: year.to }
  const sections = listDirectoryReportSections()
  // One absent slot is enough to qualify as a frequent absentee, and the limit of 12 keeps that
  // list short. The card "Frequent absentees" shows the length of this list, so it counts the
  // students after the limit and not all who were absent. The rates for low and critical sections
  // come from the shared bands, while the "90%" in the list's hint is fixed text that does not
  // follow them.
  return {
    year,
    months: buildMonthlyAttendanceSeries(sections, year),
    low: listLowAttendanceSections(sections, month, { thresholdPct: GOOD_RATE, criticalPct: CRITICAL_RATE }),
    absentees: listFrequentAbsentees(sections, month, { minAbsentSlots: 1, limit: 12 }),
  }
}

/** The trend of the year, and who needs attention this month. */
function AttendanceAnalyticsView() {
  // Passing the function makes the calculation run on the first render only. Attendance recorded
  // while the view is open does not change the figures until it is mounted again.
  const [{ year, months, low, absentees }] = useState(readFigures)
  // The latest month is the last element of the series, and a series without months shows 0
  // percent. Critical sections are counted within the low ones, so the two cards overlap and must
  // not be added: 5 low with 2 critical means 5 sections in total, 3 of them only to watch. The
  // cast on the link's search value switches off the router's type check for it, so the compiler
  // would not report a misspelled view name.
  return (
    <PageStack>
      <Card>
        <CardHeader
          title="Attendance Analytics"
          hint={`Live insights only · downloads are in ${MODULE_LABELS.reports}`}
          action={<ButtonLink to="/reports">Open {MODULE_LABELS.reports}</ButtonLink>}
        />
        <CardBody>
          <p className="tv-text-small tv-muted">
            Analytics = charts and insight lists only (no tabular builders, no file exports). Reports stay under{' '}
            <Link to="/attendance" search={{ view: 'reports' } as never} className="tv-link">
              Reports
            </Link>
            .
          </p>
        </CardBody>
      </Card>
      <KpiGrid>
        <KpiCard label="Latest month %" value={percentText(months.at(-1)?.attendancePct ?? 0)} />
        <KpiCard label="Low sections" value={low.length} />
        <KpiCard label="Critical sections" value={low.filter(({ status }) => status === 'critical').length} />
        <KpiCard label="Frequent absentees" value={absentees.length} />
      </KpiGrid>
      <SeriesChartCard
        title="Attendance Trends"
        hint={`${rangeText(year)} · institute aggregate`}
        empty={false}
        rows={months}
        rowHead="Month"
        rowName="label"
        series={[{ name: 'Attendance %', dataKey: 'attendancePct', shape: 'area', color: 'var(--tv-primary)' }]}
        axis={rateAxis(months.map(({ attendancePct }) => attendancePct))}
        valueText={percentText}
      />
      <div className="tv-demo-halves">
        <InsightList
          title="Low Attendance"
          hint="Sections below 90% this month"
          tone="warning"
          empty="No sections below the threshold."
          rows={low.map(({ sectionKey, label, absentSlots, workingDays, attendancePct, status }) => ({
            id: sectionKey,
            name: label,
            more: `${absentSlots} absent slots · ${workingDays} working days`,
            rate: attendancePct,
            badge: status === 'critical' ? <Badge tone="danger">Critical</Badge> : <Badge tone="warning">Watch</Badge>,
          }))}
        />
        <InsightList
          title="Frequently Absent"
          hint="Highest absent slot counts this month"
          tone="danger"
          empty="No frequent absences in range."
          rows={absentees.map(({ studentId, studentName, label, absentSlots, attendancePct }) => ({
            id: studentId,
            name: studentName,
            more: label,
            rate: attendancePct,
            badge: <span className="tv-muted tv-text-small">{absentSlots} absent</span>,
          }))}
        />
      </div>
    </PageStack>
  )
}

interface InsightListProps {
  title: string
  hint: string
  /**
   * Colours only the counter in the card's header; the rows bring badges of their own.
   */
  tone: BadgeTone
  /**
   * Used as the title of the message that replaces the list when there are no rows.
   */
  empty: string
  /**
   * Both lists reduce their results to this shape. The id is the React key and must be unique
   * within a list. The rate is passed as a number and formatted here, while the badge arrives as a
   * finished node, because one list shows a status and the other a number of absences.
   */
  rows: readonly { id: string; name: string; more: string; rate: number; badge: ReactNode }[]
}

/**
 * Draws the rows in the order given, without sorting or shortening them, so the order is decided
 * where the figures are read. The counter in the header is the number of rows and still shows 0
 * above the empty message.
 */
function InsightList({ title, hint, tone, empty, rows }: InsightListProps) {
  return (
    <Card>
      <CardHeader title={title} hint={hint} action={<Badge tone={tone}>{rows.length}</Badge>} />
      {rows.length === 0 ? (
        <EmptyState title={empty} />
      ) : (
        <ul className="tv-demo-rows">
          {rows.map(({ id, name, more, rate, badge }) => (
            <li key={id}>
              <span className="tv-grow">
                <strong className="tv-strong">{name}</strong>
                <span className="tv-demo-rows__more">{more}</span>
              </span>
              <strong className="tv-number">{percentText(rate)}</strong>
              {badge}
            </li>
          ))}
        </ul>
      )}
    </Card>
  )
}

export { AttendanceAnalyticsView as component }
