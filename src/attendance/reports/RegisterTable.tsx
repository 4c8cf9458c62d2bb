/*
 * Shows registers as a table whose rows link to the attendance page for the same class, section
 * and day. The columns also accept sections without a register: these rows have no counts and show
 * dashes in their place. Callers pass the list with its loading state and may replace the text for
 * an empty one.
 */
import { ClipboardList } from 'lucide-react'
import { formatShortDate } from '../../core/format/dates.ts'
import { wordLabel } from '../../core/format/words.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { registerAttendanceRate } from './registerFigures.ts'
import { REGISTER_TEXTS } from './registerTexts.ts'
import type { NamedRegister } from './useNamedRegisters.ts'

/**
 * These counts are optional in a row, so a cell must handle their absence. Zero is a real count
 * and is shown as such.
 */
type Counts = Pick<NamedRegister, 'presentCount' | 'absentCount' | 'leaveCount' | 'totalMarks'>

/** A register, or a section that has none yet and so no counts. */
export interface RegisterRow
  extends Pick<NamedRegister, 'id' | 'sectionId' | 'classId' | 'section' | 'attendanceDate' | 'slotLabel'>,
    Partial<Counts> {
  status: NamedRegister['status'] | 'not marked'
}

/**
 * Typed by the row's status, so a status added to the type does not compile until it has a tone
 * here.
 */
const TONES: Record<RegisterRow['status'], BadgeTone> = {
  submitted: 'success',
  draft: 'warning',
  'not marked': 'neutral',
}

const columns: DataColumn<RegisterRow>[] = [
  { head: 'Section', cell: ({ section }) => <strong>{section}</strong>, width: '22%' },
  { head: 'Date', cell: ({ attendanceDate }) => formatShortDate(attendanceDate), phone: 'hidden' },
  { head: 'Slot', cell: ({ slotLabel }) => slotLabel, phone: 'plain' },
  { head: 'Present', cell: ({ presentCount }) => presentCount ?? '—', align: 'right', width: '9%' },
  { head: 'Absent', cell: ({ absentCount }) => absentCount ?? '—', align: 'right', width: '9%' },
  { head: 'Leave', cell: ({ leaveCount }) => leaveCount ?? '—', align: 'right', width: '9%' },
  {
    head: 'Rate',
    // `totalMarks` decides whether there is a rate at all: 17 of 20 gives 85%, a row without
    // counts a dash. The default for `presentCount` only satisfies the types, as it is not used
    // when the total is missing too.
    cell: ({ presentCount = 0, totalMarks }) =>
      totalMarks === undefined ? '—' : `${registerAttendanceRate({ presentCount, totalMarks })}%`,
    align: 'right',
    width: '9%',
    phone: 'badge',
  },
  {
    head: 'Status',
    cell: ({ status }) => <Badge tone={TONES[status]}>{wordLabel(status)}</Badge>,
    width: '8.5rem',
    phone: 'badge',
  },
]

/**
 * The search carries the row's own date, so a register of a past day opens on that day.
 */
const registerLink = ({ classId, sectionId, attendanceDate: date }: RegisterRow) => ({
  to: '/student-attendance' as const,
  search: { classId, sectionId, date },
})

export function RegisterTable({ list, empty = REGISTER_TEXTS.empty }: { list: ListRows<RegisterRow>; empty?: string }) {
  return (
    <DataList
      list={list}
      things="attendance registers"
      texts={REGISTER_TEXTS}
      columns={columns}
      link={registerLink}
      rowHeight={40}
      cardHeight={110}
      empty={{ icon: <ClipboardList />, title: empty }}
    />
  )
}
