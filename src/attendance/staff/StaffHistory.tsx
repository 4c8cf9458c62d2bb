/*
 * Lists the submitted days of an institute, or shows a single one of them when `openDate` matches.
 * Both views read the same range query, so opening a day uses data that is already loaded. A row
 * links to the history view with its date in the search parameters. If the requested day is not
 * among the loaded days, for example while the query is still running, the list is shown instead.
 */
import type { NavigateOptions } from '@tanstack/react-router'
import { CalendarCheck } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DateKey, formatDayLabel } from '../../core/format/dates.ts'
import type { StaffAttendanceHistoryDay } from '../../data/attendance/staffAttendanceSummaries.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { StaffHistoryDay } from './StaffHistoryDay.tsx'
import { STAFF_ATTENDANCE_TEXTS } from './staffStatus.tsx'
import { useStaffRange } from './useStaffRange.ts'

type HistoryRow = StaffAttendanceHistoryDay & { id: DateKey }

const columns: DataColumn<HistoryRow>[] = [
  { head: 'Day', cell: ({ date }) => <strong>{formatDayLabel(date)}</strong>, width: '32%' },
  {
    head: 'Teachers',
    cell: ({ present, absent, leave }) => `${present} present · ${absent} absent · ${leave} leave`,
    phone: 'plain',
  },
  { head: 'Status', cell: () => <Badge tone="success">Submitted</Badge>, width: '9rem', phone: 'badge' },
]

/**
 * `fromList` travels in the navigation state and not in the address, so a copied link to a day
 * does not carry it.
 */
const linkToDay = ({ date }: HistoryRow): NavigateOptions => ({
  to: '/teacher-attendance',
  search: { view: 'history', day: date },
  state: { fromList: true },
})

/**
 * The date doubles as the row id, which `HistoryRow` needs in addition to the fields of a history
 * day.
 */
const byDate = (days: StaffAttendanceHistoryDay[]): HistoryRow[] => days.map((day) => ({ ...day, id: day.date }))

interface StaffHistoryProps {
  instituteId: Uuid | null
  /** The day to show. If empty, all submitted days are listed. */
  openDate: DateKey
  /** Called once the day has been reopened. */
  onEdit: (date: DateKey) => void
}

export function StaffHistory({ instituteId, openDate, onEdit }: StaffHistoryProps) {
  const query = useStaffRange(instituteId)
  // The query returns an object that holds the history under its own name, while the list reads
  // `items`, so the history is put there. The remaining query fields are passed on unchanged,
  // which lets the list show loading and errors. As long as there is no data, `&&` keeps `data`
  // undefined.
  const list = useListRows({ ...query, data: query.data && { ...query.data, items: query.data.history } }, byDate)
  // An empty `openDate` equals no date, so it leads to the list.
  const day = list.items.find(({ date }) => date === openDate)
  if (instituteId && day) {
    return <StaffHistoryDay instituteId={instituteId} day={day} onEdit={() => onEdit(day.date)} />
  }
  return (
    <>
      <CardHeader title="Submitted days" hint="Edit available for 20 hours after submit" />
      <DataList
        list={list}
        things="submitted days"
        texts={{ ...STAFF_ATTENDANCE_TEXTS, loading: 'Loading submitted days…' }}
        columns={columns}
        rowHeight={44}
        cardHeight={66}
        link={linkToDay}
        empty={{
          icon: <CalendarCheck />,
          title: 'No submitted days yet',
          hint: 'Mark attendance and submit to see records here.',
        }}
      />
    </>
  )
}
