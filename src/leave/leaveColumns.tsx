/*
 * Defines the table columns for teacher and student leave, which share the dates and status
 * columns. The teacher columns come from a function, because their last column needs a callback
 * from the list; the student columns need none and are a constant.
 */
import { counted } from '../core/format/counted.ts'
import type { LeaveRequestItem } from '../data/leave.ts'
import { CellLines } from '../shell/kit/lists/CellLines.tsx'
import type { DataColumn } from '../shell/kit/lists/DataTable.tsx'
import { LeaveActions } from './LeaveActions.tsx'
import type { NotedOutcome } from './LeaveDecisionDialog.tsx'
import { decisionText, leaveBadge, leaveDates } from './leaveWords.tsx'

type Column = DataColumn<LeaveRequestItem>

/**
 * Decides where the note on a student request appears: under the name if refused, otherwise in the
 * note column. Both cells use this test, so the note is not shown twice.
 */
const isRefused = ({ status }: LeaveRequestItem) => status === 'rejected' || status === 'ignored'

const nameAnd = (name: string, ...more: string[]) => (
  <CellLines more={more}>
    <strong>{name}</strong>
  </CellLines>
)

const dates: Column = {
  head: 'Dates',
  // The number of days is taken from the request, not worked out from the two dates.
  cell: (request) => (
    <CellLines more={[counted(request.days, 'day')]}>
      <span className="tv-leave-dates">{leaveDates(request)}</span>
    </CellLines>
  ),
  width: '22%',
  phone: 'plain',
}
const status: Column = { head: 'Status', cell: leaveBadge, width: '7.5rem', phone: 'badge' }

const teacherColumns: Column[] = [
  { head: 'Teacher', cell: (request) => nameAnd(request.name, request.reason, decisionText(request)) },
  { head: 'Type', cell: ({ type, dept }) => <CellLines more={[dept]}>{type}</CellLines>, width: '17%', phone: 'plain' },
  dates,
  status,
]

/** If `onAsk` is null, the rows have no decision buttons. */
export const teacherLeaveColumns = (
  onAsk: ((request: LeaveRequestItem, outcome: NotedOutcome) => void) | null,
): Column[] => [
  ...teacherColumns,
  {
    head: 'Actions',
    buttons: true,
    // Buttons need both a callback and a pending request, so a decided one shows the dash.
    // `LeaveActions` reports only the outcome, and the arrow function adds the request it belongs
    // to.
    cell: (request) =>
      onAsk && request.status === 'pending' ? (
        <LeaveActions request={request} onAsk={(outcome) => onAsk(request, outcome)} />
      ) : (
        <span className="tv-leave-no-actions">—</span>
      ),
    align: 'right',
    width: '14.25rem',
    phone: 'plain',
  },
]

/** Student leave has no actions here: class teachers decide on it in their own portal. */
export const studentLeaveColumns: Column[] = [
  {
    head: 'Student',
    // `nameAnd` takes only strings, so a missing note becomes an empty one.
    cell: (request) => nameAnd(request.name, isRefused(request) ? (request.decisionNote ?? '') : ''),
  },
  { head: 'Class', cell: ({ className }) => className, width: '8rem', phone: 'plain' },
  dates,
  { head: 'Reason', cell: ({ reason }) => <span title={reason}>{reason}</span>, phone: 'hidden' },
  status,
  {
    head: 'Teacher note',
    // An approved request with the note 'Get well' shows that text, and a pending one without a
    // note shows the waiting text. A rejected one shows '—', even if it has a note, because that
    // is already under the name.
    cell: (request) => {
      const note = !isRefused(request) && request.decisionNote
      const text = note || (request.status === 'pending' ? 'Awaiting teacher in Harbelle' : '—')
      return <span title={text}>{text}</span>
    },
    width: '19%',
    phone: 'hidden',
  },
]
