/*
 * Shows the calendar dates kept on this device as a year view and a table, next to a card with the
 * demo exams. The dates are read and sorted once when the view mounts, and both displays use that
 * same array. Changes stored later therefore appear only after the view is mounted again.
 */
import { useState } from 'react'
import { CalendarYearView } from '../../calendar/CalendarYearView.tsx'
import { entryKindText } from '../../calendar/calendarEntries.ts'
import { formatDayLabel } from '../../core/format/dates.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { loadCalendarEvents } from './device/calendarEvents.ts'
import { DEMO_EXAMS } from './device/demoExams.ts'
import { listExamGradeOptions } from './device/examGrades.ts'
import '../../calendar/calendar.css'

/**
 * Needs a tone for each event kind, because the table looks the badge up by kind without a
 * fallback.
 */
const TONES = { holiday: 'info', exam: 'warning', meeting: 'neutral', function: 'success', custom: 'neutral' } as const

/**
 * The row type comes from the reader declared below. That works before its declaration because
 * only the type is used here, not the function.
 */
const columns: DataColumn<ReturnType<typeof readDates>[number]>[] = [
  { head: 'Date', cell: ({ date }) => formatDayLabel(date), phone: 'plain' },
  { head: 'Title', cell: ({ title }) => <strong>{title}</strong>, phone: 'title' },
  { head: 'Kind', cell: (event) => <Badge tone={TONES[event.kind]}>{entryKindText(event)}</Badge>, phone: 'badge' },
]

/**
 * Mapping first creates a new array, so the sort does not reorder the stored one. Comparing the
 * dates as text gives time order because they are written year first with padded parts:
 * "2026-06-15" comes before "2026-08-15".
 */
const readDates = () =>
  loadCalendarEvents()
    .map(({ id, title, date, kind }) => ({ id, title, date, kind }))
    .sort((a, b) => a.date.localeCompare(b.date))

/** The exams to which the marks sheets belong. */
function ExamsCard() {
  // The function itself is passed, so the grades are worked out on the first render only.
  const [grades] = useState(listExamGradeOptions)
  return (
    <Card>
      <CardHeader title="Exams" hint={`For ${grades.join(', ')}`} />
      <ul className="tv-demo-rows">
        {DEMO_EXAMS.map(({ id, name, term, maxPerSubject, published }) => (
          <li key={id}>
            <span className="tv-grow">
              <strong className="tv-strong">{name}</strong>
              <span className="tv-demo-rows__more">
                {term} · {maxPerSubject} marks in each subject
              </span>
            </span>
            {published && <Badge tone="success">Published</Badge>}
          </li>
        ))}
      </ul>
    </Card>
  )
}

/** Holidays, exams and events stored on this device. */
function LocalCalendarView() {
  // Sorted by date, so the first event is the earliest and its first four characters set the year
  // shown: "2026-01-26" gives "2026". Without events the year is an empty string.
  const [events] = useState(readDates)
  return (
    <PageStack>
      <CalendarYearView year={events[0]?.date.slice(0, 4) ?? ''} entries={events} />
      <div className="tv-split">
        <Card>
          <CardHeader title="All dates" hint="In their order" />
          <DataTable label="Dates" rows={events} columns={columns} />
        </Card>
        <ExamsCard />
      </div>
    </PageStack>
  )
}

export { LocalCalendarView as component }
