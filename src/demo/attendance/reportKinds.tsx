import type { ReactNode } from 'react'
import { formatShortDate, todayInTimeZone } from '../../core/format/dates.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { type DataColumn, type DataRow, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { type ReportRange, rateOf, type SlotCounts } from './reportEngine.ts'
import { classRows, sectionRows, studentRows, teacherRows, thisMonth, today, weekOf } from './reportRows.ts'
import type { AttendanceReportSection } from './reportSections.ts'

type Sections = readonly AttendanceReportSection[]

interface ReportTable {
  rowCount: number
  table: ReactNode
}

interface ReportKind {
  value: string
  label: string
  description: string
  /** The initial date range. */
  range: () => ReportRange
  build: (sections: Sections, range: ReportRange) => ReportTable
}

interface KindOf<Row extends DataRow> extends Omit<ReportKind, 'build'> {
  rows: (sections: Sections, range: ReportRange) => Row[]
  columns: DataColumn<Row>[]
}

function kind<Row extends DataRow>({ rows, columns, ...about }: KindOf<Row>): ReportKind {
  return {
    ...about,
    build: (sections, range) => {
      const found = rows(sections, range)
      const table = <DataTable label={`${about.label} attendance`} rows={found} columns={columns} />
      return { rowCount: found.length, table }
    },
  }
}

const figure = <Row extends DataRow>(head: string, cell: (row: Row) => number): DataColumn<Row> => ({
  head,
  cell,
  align: 'right',
})
const present = figure<SlotCounts & DataRow>('Present', ({ presentSlots }) => presentSlots)
const absent = figure<SlotCounts & DataRow>('Absent', ({ absentSlots }) => absentSlots)
const leave = figure<SlotCounts & DataRow>('Leave', ({ leaveSlots }) => leaveSlots)
const rate: DataColumn<SlotCounts & DataRow> = {
  head: 'Rate',
  cell: (row) => `${rateOf(row)}%`,
  align: 'right',
  phone: 'badge',
}

type SectionRow = ReturnType<typeof sectionRows>[number]
type StudentRow = ReturnType<typeof studentRows>[number]
type TeacherRow = ReturnType<typeof teacherRows>[number]
type ClassRow = ReturnType<typeof classRows>[number]

const sectionName: DataColumn<DataRow & { label: string }> = {
  head: 'Section',
  cell: ({ label }) => <strong>{label}</strong>,
}
const workingDays = figure<DataRow & { workingDays: number }>('Working days', (row) => row.workingDays)
const incompleteDays = figure<SectionRow>('Incomplete days', (row) => row.incompleteDays.length)

function dayStatus({ workingDays: days, incompleteDays: incomplete }: SectionRow) {
  if (incomplete.length > 0) return <Badge tone="warning">Incomplete</Badge>
  return days > 0 ? <Badge tone="success">Ready</Badge> : <Badge>Non-working</Badge>
}

export const rangeText = ({ from, to }: ReportRange) => `${formatShortDate(from)} → ${formatShortDate(to)}`

export const REPORT_KINDS: readonly [ReportKind, ...ReportKind[]] = [
  kind<SectionRow>({
    value: 'daily',
    label: 'Daily',
    description: 'Per-section snapshot for one day',
    range: today,
    rows: (sections, { to }) => sectionRows(sections, { from: to, to }),
    columns: [
      sectionName,
      { head: 'Date', cell: ({ to }) => formatShortDate(to), phone: 'hidden' },
      present,
      absent,
      leave,
      rate,
      { head: 'Status', cell: dayStatus, width: '8.5rem', phone: 'badge' },
    ],
  }),
  kind<SectionRow>({
    value: 'weekly',
    label: 'Weekly',
    description: 'Week-to-date aggregates by section',
    range: () => weekOf(todayInTimeZone()),
    rows: sectionRows,
    columns: [
      sectionName,
      { head: 'Week', cell: rangeText, width: '15rem', phone: 'plain' },
      workingDays,
      present,
      absent,
      rate,
      incompleteDays,
    ],
  }),
  kind<SectionRow>({
    value: 'monthly',
    label: 'Monthly',
    description: 'Month-to-date aggregates by section',
    range: thisMonth,
    rows: sectionRows,
    columns: [
      sectionName,
      { head: 'Month', cell: ({ from }) => from.slice(0, 7), phone: 'plain' },
      workingDays,
      present,
      absent,
      rate,
      incompleteDays,
    ],
  }),
  kind<StudentRow>({
    value: 'student',
    label: 'Student',
    description: 'Per-student attendance % in range',
    range: thisMonth,
    rows: studentRows,
    columns: [
      { head: 'Student', cell: ({ studentName }) => <strong>{studentName}</strong>, width: '22%' },
      { head: 'Section', cell: ({ label }) => label, phone: 'plain' },
      present,
      absent,
      leave,
      figure('Expected', ({ expectedSlots }) => expectedSlots),
      rate,
    ],
  }),
  kind<TeacherRow>({
    value: 'teacher',
    label: 'Teacher',
    description: 'Who marked / submitted slots',
    range: thisMonth,
    rows: teacherRows,
    columns: [
      {
        head: 'Teacher',
        cell: ({ name, id }) => (
          <>
            <strong>{name}</strong> <span className="tv-muted tv-mono">{id}</span>
          </>
        ),
        width: '28%',
      },
      figure('Submissions', ({ submissions }) => submissions),
      figure('Sections', ({ sections }) => sections),
      figure('Absent marks', ({ absentMarks }) => absentMarks),
      figure('Leave marks', ({ leaveMarks }) => leaveMarks),
      {
        head: 'Last submitted',
        cell: ({ lastSubmittedAt }) => lastSubmittedAt.slice(0, 16).replace('T', ' '),
        align: 'right',
        width: '10rem',
      },
    ],
  }),
  kind<ClassRow>({
    value: 'class',
    label: 'Class',
    description: 'Rolled up by class (all sections)',
    range: thisMonth,
    rows: classRows,
    columns: [
      { head: 'Class', cell: ({ id }) => <strong>Grade {id}</strong> },
      figure('Sections', ({ sections }) => sections),
      workingDays,
      present,
      absent,
      rate,
    ],
  }),
  kind<SectionRow>({
    value: 'section',
    label: 'Section',
    description: 'Full section history for the range',
    range: thisMonth,
    rows: sectionRows,
    columns: [
      sectionName,
      workingDays,
      present,
      absent,
      rate,
      { ...incompleteDays, head: 'Incomplete' },
      {
        head: 'Method segments',
        cell: ({ methodSegments }) =>
          methodSegments.map(({ method, from, to }) => `${method} (${from}→${to})`).join('; ') || '—',
        width: '34%',
      },
    ],
  }),
]
