import { ClipboardList } from 'lucide-react'
import { formatShortDate } from '../../core/format/dates.ts'
import { wordLabel } from '../../core/format/words.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { registerAttendanceRate } from './registerFigures.ts'
import { REGISTER_TEXTS } from './registerTexts.ts'
import type { NamedRegister } from './useNamedRegisters.ts'

const columns: DataColumn<NamedRegister>[] = [
  { head: 'Section', cell: ({ section }) => <strong>{section}</strong>, width: '22%' },
  { head: 'Date', cell: ({ attendanceDate }) => formatShortDate(attendanceDate), phone: 'hidden' },
  { head: 'Slot', cell: ({ slotLabel }) => slotLabel, phone: 'plain' },
  { head: 'Present', cell: ({ presentCount }) => presentCount, align: 'right', width: '9%' },
  { head: 'Absent', cell: ({ absentCount }) => absentCount, align: 'right', width: '9%' },
  { head: 'Leave', cell: ({ leaveCount }) => leaveCount, align: 'right', width: '9%' },
  {
    head: 'Rate',
    cell: (register) => `${registerAttendanceRate(register)}%`,
    align: 'right',
    width: '9%',
    phone: 'badge',
  },
  {
    head: 'Status',
    cell: ({ status }) => <Badge tone={status === 'submitted' ? 'success' : 'warning'}>{wordLabel(status)}</Badge>,
    width: '8.5rem',
    phone: 'badge',
  },
]

const registerLink = ({ classId, sectionId, attendanceDate: date }: NamedRegister) => ({
  to: '/student-attendance' as const,
  search: { classId, sectionId, date },
})

export function RegisterTable({ list }: { list: ListRows<NamedRegister> }) {
  return (
    <DataList
      list={list}
      things="attendance registers"
      texts={REGISTER_TEXTS}
      columns={columns}
      link={registerLink}
      rowHeight={40}
      cardHeight={110}
      empty={{ icon: <ClipboardList />, title: REGISTER_TEXTS.empty }}
    />
  )
}
