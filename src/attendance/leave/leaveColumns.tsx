import type { LeaveRequestItem } from '../../data/leave.ts'
import type { DataColumn } from '../../shell/kit/DataTable.tsx'
import { LeaveActions } from './LeaveActions.tsx'
import { decisionText, leaveBadge, leaveDates } from './leaveWords.tsx'

type Column = DataColumn<LeaveRequestItem>

const isRefused = ({ status }: LeaveRequestItem) => status === 'rejected' || status === 'ignored'

function nameAnd(name: string, ...lines: string[]) {
  return (
    <div className="tv-leave-person">
      <div className="tv-truncate tv-strong">{name}</div>
      {lines.filter(Boolean).map((line) => (
        <div key={line} className="tv-truncate tv-muted tv-text-tiny tv-leave-person__line" title={line}>
          {line}
        </div>
      ))}
    </div>
  )
}

const dates: Column = { head: 'Dates', cell: leaveDates, width: '18%', phone: 'plain' }
const days: Column = {
  head: 'Days',
  cell: (request) => <span className="tv-number">{request.days}</span>,
  align: 'right',
  width: '6%',
  phone: 'hidden',
}
const status: Column = { head: 'Status', cell: leaveBadge, width: '11%', phone: 'badge' }

const teacherColumns: Column[] = [
  { head: 'Teacher', cell: (request) => nameAnd(request.name, request.reason, decisionText(request)) },
  { head: 'Department', cell: ({ dept }) => dept, width: '11%', phone: 'hidden' },
  { head: 'Type', cell: ({ type }) => <span title={type}>{type}</span>, width: '13%', phone: 'plain' },
  dates,
  days,
  status,
]

/** Whoever may not write gets no buttons. */
export const teacherLeaveColumns = (mayDecide: boolean): Column[] => [
  ...teacherColumns,
  {
    head: 'Actions',
    cell: (request) =>
      mayDecide && request.status === 'pending' ? (
        <LeaveActions request={request} />
      ) : (
        <span className="tv-leave-no-actions">—</span>
      ),
    align: 'right',
    width: '14rem',
    phone: 'plain',
  },
]

/** Their class teachers decide, in a portal of their own. */
export const studentLeaveColumns: Column[] = [
  {
    head: 'Student',
    cell: (request) => nameAnd(request.name, isRefused(request) ? (request.decisionNote ?? '') : ''),
  },
  { head: 'Class', cell: ({ className }) => className, width: '11%', phone: 'plain' },
  dates,
  days,
  { head: 'Reason', cell: ({ reason }) => <span title={reason}>{reason}</span>, phone: 'hidden' },
  status,
  {
    head: 'Teacher note',
    cell: (request) => {
      if (request.decisionNote && !isRefused(request)) return request.decisionNote
      return request.status === 'pending' ? 'Awaiting teacher in Harbelle' : '—'
    },
    width: '18%',
    phone: 'hidden',
  },
]
