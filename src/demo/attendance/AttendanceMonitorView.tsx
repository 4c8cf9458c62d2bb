/*
 * Shows how well classes attend and which of them still lack today's register. School data is read
 * once into state, and the month and class chosen in the toolbar then select what is calculated
 * from it. The month drives the class rows, the institute rate and the year-to-date figures. The
 * class only decides whether the chart compares classes within one month or follows one class over
 * several. The toolbar and the class status card write the same choice, so they stay in step.
 */
import { useMemo, useState } from 'react'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { bandOf, GOOD_RATE } from './bands.ts'
import { ClassStatusCard } from './ClassStatusCard.tsx'
import { countBand, instituteRate, listClassRows, listYearToDate, schoolYearLabel } from './monitorFigures.ts'
import { monthName, monthsBetween } from './months.ts'
import { PendingClassesCard } from './PendingClassesCard.tsx'
import { listPendingClasses } from './pendingClasses.ts'
import { RateChart } from './RateChart.tsx'
import { academicYearRange } from './reportEngine.ts'
import { listDirectoryReportSections, sectionLabel } from './reportSections.ts'

/** The school year and the sections on this device, read once when the view opens. */
function readSchool() {
  // The same range gives the month list and is returned for the later calculations, so the month
  // select and the figures cover one school year. The pending classes depend on today's date
  // instead.
  const year = academicYearRange()
  return {
    year,
    months: monthsBetween(year.from, year.to),
    sections: listDirectoryReportSections(),
    pending: listPendingClasses(toUtcDateKey()),
  }
}

/** Submission alerts, and the attendance of each class by month. */
function AttendanceMonitorView() {
  // React uses readSchool for the initial state only, and no setter is kept. The values keep their
  // identity between renders, so the memos below recalculate only when the month or class changes.
  // The pending list stays as it was on opening until the view is mounted again.
  const [{ year, months, sections, pending }] = useState(readSchool)
  // Starts at the last month of the range. The assertion needs at least one month, as does
  // months[0] below.
  const [month, setMonth] = useState(months.at(-1)!)
  // Holds "all" or a section key. The class status card passes row ids to the same setter, so a
  // row id must equal its section key for the lookup below to find it.
  const [chosen, setChosen] = useState('all')
  const rows = useMemo(() => listClassRows(sections, month, year), [sections, month, year])
  const rate = useMemo(() => instituteRate(sections, month, year), [sections, month, year])
  // Stays undefined for "all" because no section has that key, and this selects the chart of all
  // classes and hides the year-to-date card.
  const section = sections.find(({ sectionKey }) => sectionKey === chosen)
  const yearToDate = useMemo(() => (section ? listYearToDate(section, month, year) : []), [section, month, year])
  // Kept in a variable because the card needs it twice: as its value and to turn its tone to
  // "down" as soon as one class is critical.
  const critical = countBand(rows, 'critical')
  const shortMonth = monthName(month)
  const span = `${monthName(months[0]!)} → ${shortMonth}`

  // The "90%" and "80%" texts below are written out by hand, so they must change together with the
  // limits in bands.ts.
  return (
    <PageStack>
      {pending.length > 0 && <PendingClassesCard pending={pending} />}
      <KpiGrid>
        <KpiCard
          label="Not submitted today"
          value={pending.length}
          delta="Teacher-owned"
          tone={pending.length > 0 ? 'down' : 'up'}
        />
        <KpiCard
          label="Institute rate"
          value={`${rate}%`}
          delta={shortMonth}
          tone={rate >= GOOD_RATE ? 'up' : 'down'}
        />
        <KpiCard label="On track" value={countBand(rows, 'good')} delta="≥ 90%" tone="up" />
        <KpiCard label="Critical classes" value={critical} delta="< 80%" tone={critical > 0 ? 'down' : 'up'} />
      </KpiGrid>
      <Card>
        <PageToolbar>
          <Select
            aria-label="Month"
            className="tv-w-sm"
            value={month}
            onChange={({ target }) => setMonth(target.value)}
          >
            {months.map((each) => (
              <option key={each} value={each}>
                {`${monthName(each)} ${each.slice(0, 4)}`}
              </option>
            ))}
          </Select>
          <Select
            aria-label="Class"
            className="tv-w-sm"
            value={chosen}
            onChange={({ target }) => setChosen(target.value)}
          >
            <option value="all">All classes</option>
            {sections.map((each) => (
              <option key={each.sectionKey} value={each.sectionKey}>
                {sectionLabel(each)}
              </option>
            ))}
          </Select>
          <ToolbarSpacer />
          <Badge tone="success">On track ≥ 90%</Badge>
          <Badge tone="warning">Watch 80–89%</Badge>
          <Badge tone="danger">Critical &lt; 80%</Badge>
        </PageToolbar>
      </Card>
      {section ? (
        <RateChart
          title={`${sectionLabel(section)} · monthly attendance`}
          hint={`${schoolYearLabel(year)} · ${span} · one bar per month`}
          head="Month"
          bars={yearToDate.map((each) => ({ name: each.label, rate: each.rate }))}
        />
      ) : (
        <RateChart
          title="Class attendance"
          hint={`${shortMonth} ${month.slice(0, 4)} · average rate by class · select a class for year-to-date`}
          head="Class"
          bars={rows}
        />
      )}
      <ClassStatusCard month={shortMonth} rows={rows} chosen={chosen} onChoose={setChosen} />
      {section && (
        <Card>
          <CardHeader title={`${sectionLabel(section)} · year to date`} hint={`${span} · ${schoolYearLabel(year)}`} />
          <CardBody>
            <ul className="tv-demo-classes">
              {yearToDate.map((each) => {
                // Takes the text colour of the band here, whereas the bars of the charts use its
                // fill.
                const { label, tone, color } = bandOf(each.rate)
                return (
                  <li key={each.month} className="tv-demo-class">
                    <strong>{each.label}</strong>
                    <strong className="tv-demo-class__rate" style={{ color }}>
                      {each.rate}%
                    </strong>
                    <Badge tone={tone}>{label}</Badge>
                  </li>
                )
              })}
            </ul>
          </CardBody>
        </Card>
      )}
    </PageStack>
  )
}

export { AttendanceMonitorView as component }
