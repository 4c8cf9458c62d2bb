import { dateFormat } from '../core/format/dateFormat.ts'
import type { DateKey } from '../core/format/dates.ts'
import type { LeaveRequestItem } from '../data/leave.ts'

type Counted = Pick<LeaveRequestItem, 'status'>

/**
 * Separates the requests of students and teachers, because the office decides on teachers' leave, but can only view
 * students' leave.
 */
export function leaveByPeople<Row extends Pick<LeaveRequestItem, 'subjectKind'>>(requests: readonly Row[]) {
  return {
    studentRows: requests.filter(({ subjectKind }) => subjectKind === 'student'),
    teacherRows: requests.filter(({ subjectKind }) => subjectKind === 'teacher'),
  }
}

export function summarizeLeaveRequests(studentRows: readonly Counted[], teacherRows: readonly Counted[]) {
  const count = (rows: readonly Counted[], wanted: LeaveRequestItem['status']) =>
    rows.filter(({ status }) => status === wanted).length
  const approved = count(teacherRows, 'approved')
  const rejected = count(teacherRows, 'rejected')
  const ignored = count(teacherRows, 'ignored')
  const decided = approved + rejected + ignored
  return {
    pending: count(teacherRows, 'pending'),
    approved,
    rejected,
    ignored,
    cancelled: count(teacherRows, 'cancelled'),
    total: teacherRows.length,
    /** In percent of the decided requests. Cancelled requests were never decided. */
    approvalRate: decided === 0 ? 0 : Math.round((100 * approved) / decided),
    studentPendingInHarbelle: count(studentRows, 'pending'),
  }
}

/** The teachers' requests that are no longer pending, newest first. */
export const decidedTeacherLeave = (requests: readonly LeaveRequestItem[]) =>
  leaveByPeople(requests)
    .teacherRows.filter(({ status }) => status !== 'pending')
    .toSorted((one, other) => other.applied.localeCompare(one.applied))

const monthName = dateFormat({ month: 'short', timeZone: 'UTC' })

interface LeaveMonth {
  /** "2026-06" */
  key: string
  label: string
  teacher: number
  student: number
}

/** The requests made in each of the last six months, this one last. */
export function leaveMonths(
  requests: readonly Pick<LeaveRequestItem, 'subjectKind' | 'applied'>[],
  today: DateKey,
): LeaveMonth[] {
  const [year = 0, month = 0] = today.split('-').map(Number)
  return Array.from({ length: 6 }, (_, index) => {
    const first = new Date(Date.UTC(year, month - 6 + index))
    const key = first.toISOString().slice(0, 7)
    const { studentRows, teacherRows } = leaveByPeople(requests.filter(({ applied }) => applied.startsWith(key)))
    return { key, label: monthName.format(first), teacher: teacherRows.length, student: studentRows.length }
  })
}
