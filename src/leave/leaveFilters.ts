import { searchFor } from '../core/format/searchText.ts'
import type { LeaveRequestItem } from '../data/leave.ts'

export const LEAVE_FILTERS = { tab: 'teacher', status: 'all', q: '' }
export type LeaveFilters = typeof LEAVE_FILTERS

export const LEAVE_TABS = [
  { value: 'teacher', label: 'Teacher leave' },
  { value: 'student', label: 'Student leave (view)' },
]

export const LEAVE_STATUS_OPTIONS = [
  { value: 'pending', label: 'Pending' },
  { value: 'approved', label: 'Accepted' },
  { value: 'rejected', label: 'Rejected' },
  { value: 'ignored', label: 'Ignored' },
]

const searchedTexts = ({ subjectKind, name, className, dept, type, reason, decisionNote }: LeaveRequestItem) =>
  subjectKind === 'student' ? [name, className, reason] : [name, dept, type, reason, decisionNote]

export function filterLeave(requests: readonly LeaveRequestItem[], { tab, status, q }: LeaveFilters) {
  const isFound = searchFor(q)
  const kind = tab === 'student' ? 'student' : 'teacher'
  return requests.filter(
    (request) =>
      request.subjectKind === kind &&
      (status === 'all' || request.status === status) &&
      isFound(searchedTexts(request)),
  )
}
