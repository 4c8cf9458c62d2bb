/*
 * Lists the teacher leave requests that have been decided, in a dialog without any actions on the
 * rows. It uses the same query hook as the list on the page and narrows the rows afterwards, so
 * the history needs no request of its own kind.
 */
import type { Uuid } from '../core/api/wireTypes.ts'
import { formatShortDate } from '../core/format/dates.ts'
import { type LeaveRequestItem, useLeaveRequestsQuery } from '../data/leave.ts'
import { Button } from '../shell/kit/Button.tsx'
import { DataList } from '../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { Modal } from '../shell/kit/panels/Modal.tsx'
import { decidedTeacherLeave } from './leaveFigures.ts'
import { leaveBadge } from './leaveWords.tsx'

/**
 * Built once at module level, so the table gets the same array on each render.
 */
const columns: DataColumn<LeaveRequestItem>[] = [
  {
    head: 'ID',
    // Eight characters are enough to recognise a row in a narrow column: an id starting
    // '3f2a91c0-77' shows as '3f2a91c0'. The tooltip has the full id.
    cell: ({ id }) => <span title={id}>{id.slice(0, 8)}</span>,
    mono: true,
    width: '7.5rem',
    phone: 'hidden',
  },
  { head: 'Teacher', cell: ({ name }) => name, phone: 'title' },
  { head: 'Applied', cell: ({ applied }) => formatShortDate(applied), width: '8.5rem', phone: 'plain' },
  { head: 'Status', cell: leaveBadge, width: '8rem', phone: 'badge' },
  {
    head: 'Admin note',
    // `||` shows the dash for an empty note as well as for null. `??` is there for the tooltip,
    // which is left off when the note is null.
    cell: ({ decisionNote }) => <span title={decisionNote ?? undefined}>{decisionNote || '—'}</span>,
    width: '34%',
    phone: 'plain',
  },
]

interface LeaveHistoryDialogProps {
  instituteId: Uuid | null
  onClose: () => void
}

export function LeaveHistoryDialog({ instituteId, onClose }: LeaveHistoryDialogProps) {
  // The filter is an imported function and so stays the same between renders, which an inline
  // arrow function would not.
  const list = useListRows(useLeaveRequestsQuery(instituteId), decidedTeacherLeave)
  return (
    <Modal
      open
      size="xl"
      title="Teacher leave history"
      subtitle="Accepted, rejected, and ignored requests"
      onClose={onClose}
      footer={
        <Button type="button" onClick={onClose}>
          Close
        </Button>
      }
    >
      <DataList list={list} things="leave requests" columns={columns} rowHeight={44} cardHeight={85} />
    </Modal>
  )
}
