import { formatShortDate } from '../core/format/dates.ts'
import type { LeaveRequestItem } from '../data/leave.ts'
import { Badge, type BadgeProps } from '../shell/kit/Badge.tsx'

const STATUS_BADGES: Partial<Record<LeaveRequestItem['status'], BadgeProps>> = {
  pending: { tone: 'warning', children: 'Pending' },
  approved: { tone: 'success', children: 'Accepted' },
  rejected: { tone: 'danger', children: 'Rejected' },
  ignored: { tone: 'neutral', children: 'Ignored' },
}

export const leaveBadge = ({ status }: Pick<LeaveRequestItem, 'status'>) => (
  <Badge {...(STATUS_BADGES[status] ?? { children: 'Cancelled' })} />
)

/** "30 Dec 2026 → 2 Jan 2027", "5 Jun → 6 Jun 2026", "1 Jan 2027" */
export function leaveDates({ from, to }: Pick<LeaveRequestItem, 'from' | 'to'>) {
  if (from === to) return formatShortDate(to)
  const isOneYear = from.slice(0, 4) === to.slice(0, 4)
  return `${isOneYear ? formatShortDate(from).replace(/ \d{4}$/, '') : formatShortDate(from)} → ${formatShortDate(to)}`
}

/** The decision note, with "Ignored" or "Rejected" in front if the request was refused. */
export function decisionText({ status, decisionNote }: Pick<LeaveRequestItem, 'status' | 'decisionNote'>) {
  if (!decisionNote) return ''
  if (status === 'ignored') return `Ignored · ${decisionNote}`
  return status === 'rejected' ? `Rejected · ${decisionNote}` : decisionNote
}
