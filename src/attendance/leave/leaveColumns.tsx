import type { ReactNode } from 'react'
import { counted } from '../../core/format/counted.ts'
import type { LeaveRequestItem } from '../../data/leave.ts'
import type { DataColumn } from '../../shell/kit/DataTable.tsx'
import { LeaveActions } from './LeaveActions.tsx'
import { decisionText, leaveBadge, leaveDates } from './leaveWords.tsx'

type Column = DataColumn<LeaveRequestItem>

const isRefused = ({ status }: LeaveRequestItem) => status === 'rejected' || status === 'ignored'

/** What belongs together shares a cell: the page has to fit a small window with its buttons in view. */
function withLines(first: ReactNode, ...lines: string[]) {
  return (
    <div className="tv-leave-lines">
      <div className="tv-truncate">{first}</div>
      {lines.filter(Boolean).map((line) => (
        <div key={line} className="tv-truncate tv-muted tv-text-tiny tv-leave-lines__more" title={line}>
          {line}
        </div>
      ))}
    </div>
  )
}

const nameAnd = (name: string, ...lines: string[]) => withLines(<strong>{name}</strong>, ...lines)

const dates: Column = {
  head: 'Dates',
  cell: (request) => withLines(leaveDates(request), counted(request.days, 'day')),
  width: '22%',
  phone: 'plain',
}
const status: Column = { head: 'Status', cell: leaveBadge, width: '7.25rem', phone: 'badge' }

const teacherColumns: Column[] = [
  { head: 'Teacher', cell: (request) => nameAnd(request.name, request.reason, decisionText(request)) },
  { head: 'Type', cell: ({ type, dept }) => withLines(type, dept), width: '17%', phone: 'plain' },
  dates,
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
    width: '13rem',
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
