/*
 * Lets the user pick a report kind and a date range, and shows the resulting table. Each entry of
 * REPORT_KINDS brings its own default range and a build function, so this view holds no
 * calculation of its own. Choosing another kind resets the range, and a change of either one
 * builds the table and its row count again. The row count decides between the table and an empty
 * message.
 */
import { Link } from '@tanstack/react-router'
import { FileSpreadsheet } from 'lucide-react'
import { useMemo, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { type DateKey, formatShortDate } from '../../core/format/dates.ts'
import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import type { FilterGroup } from '../../shell/kit/filters/filterGroups.ts'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { REPORT_KINDS, rangeText } from './reportKinds.tsx'
import { listDirectoryReportSections } from './reportSections.ts'

const allSections = 'all'

/** Seven tables calculated from the registers on this device. */
function AttendanceReportsView() {
  // The function itself is passed, not its result, so React calls it for the first render only and
  // the sections stay the same array afterwards.
  const [sections] = useState(listDirectoryReportSections)
  const [kind, setKind] = useState(REPORT_KINDS[0])
  // Here kind.range is a function too. React calls it to get the first range, so the state holds
  // the dates and not the function.
  const [range, setRange] = useState(kind.range)
  // Both results come from one build, so the count in the heading always matches the table shown.
  const { rowCount, table } = useMemo(() => kind.build(sections, range), [kind, sections, range])

  function choose(value: string) {
    // An unknown value keeps the current kind, but the range still returns to that kind's default.
    const next = REPORT_KINDS.find((known) => known.value === value) ?? kind
    setKind(next)
    // React treats a function given to a setter as an updater and stores what it returns, so this
    // stores the next report's default dates.
    setRange(next.range)
  }

  /** Clearing a date restores the report's default. */
  const dateGroup = (id: 'from' | 'to', label: string, limits: { min?: DateKey; max?: DateKey }): FilterGroup => ({
    id,
    label,
    kind: 'date',
    value: range[id],
    ...limits,
    // An empty date is falsy, so only this end falls back to the default, and the other end keeps
    // what the user picked.
    onChange: (date) => setRange({ ...range, [id]: date || kind.range()[id] }),
  })
  // The daily report covers one day, so it offers a single date field that edits range.to, and the
  // results heading shows that date alone.
  const isOneDay = kind.value === 'daily'
  // Each date limits the other: "From" may not pass range.to, and "To" may not precede range.from.
  // A single date has no lower limit.
  const groups: FilterGroup[] = [
    ...(isOneDay ? [] : [dateGroup('from', 'From', { max: range.to })]),
    dateGroup('to', isOneDay ? 'Date' : 'To', { min: isOneDay ? undefined : range.from }),
    {
      id: 'scope',
      label: 'Scope',
      value: allSections,
      options: [{ value: allSections, label: `All directory sections (${sections.length})` }],
      // The scope has just one option, so there is no other value to store.
      onChange: () => {},
    },
  ]

  return (
    <PageStack>
      <Card>
        <CardHeader
          title="Attendance Reports"
          hint="Tabular only · Daily · Weekly · Monthly · Student · Teacher · Class · Section"
          action={<ButtonLink to="/reports">Open {MODULE_LABELS.reports}</ButtonLink>}
        />
        <CardBody className="tv-stack">
          <p className="tv-text-small tv-muted">
            Reports are tables and exports. Charts and insight lists live under{' '}
            <Link to="/attendance" search={{ view: 'analytics' } as never} className="tv-link">
              Analytics
            </Link>
            .
          </p>
          <SegmentedControl label="Report" value={kind.value} onChange={choose} options={REPORT_KINDS} />
          <div className="tv-row tv-row--between">
            <p className="tv-text-small">{kind.description}</p>
            <CascadingFiltersMenu groups={groups} />
          </div>
        </CardBody>
      </Card>
      <Card>
        <CardHeader
          title={`${kind.label} results`}
          hint={`${counted(rowCount, 'row')} · ${isOneDay ? formatShortDate(range.to) : rangeText(range)}`}
          action={<Badge tone="info">{kind.value}</Badge>}
        />
        {rowCount > 0 ? (
          table
        ) : (
          <EmptyState
            icon={<FileSpreadsheet />}
            title={
              kind.value === 'teacher'
                ? 'No submitted registers in this range yet.'
                : 'No rows for this report in the selected range.'
            }
          />
        )}
      </Card>
    </PageStack>
  )
}

export { AttendanceReportsView as component }
