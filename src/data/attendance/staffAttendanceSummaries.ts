import type { ClockTime, IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { type ById, groupBy } from '../byId.ts'
import { clockLabel } from '../clockLabel.ts'
import { fallbackEntityLabel } from '../entityLabel.ts'
import { requireList } from '../loading.ts'
import type { TeacherListItem } from '../people/teachers.ts'
import type { StaffAttendanceMarkDto, StaffDayStatus } from './staffAttendance.ts'

type TeachersById = ById<TeacherListItem>

/** One teacher on one day, as screens show and edit it. */
export interface StaffAttendanceMarkRow {
  /** "pending:" and the teacher's id while there is no mark. */
  id: string
  teacherId: Uuid
  teacherName: string
  subject: string
  status: StaffDayStatus | null
  /** "08:15" */
  checkIn: ClockTime | null
  checkOut: ClockTime | null
  note: string | null
  dayStatus: StaffAttendanceMarkDto['dayStatus']
}

interface StaffAttendanceCounts {
  total: number
  present: number
  late: number
  absent: number
  leave: number
  halfDay: number
  unmarked: number
}

export interface StaffAttendanceDaySummary extends StaffAttendanceCounts {
  date: DateKey
  dayStatus: StaffAttendanceMarkDto['dayStatus']
  submittedAt: IsoTime | null
  marks: StaffAttendanceMarkRow[]
}

export type StaffAttendanceHistoryDay = Omit<StaffAttendanceDaySummary, 'dayStatus' | 'unmarked'>

export interface StaffAttendanceOverviewRow {
  /** Id of the teacher. */
  id: Uuid
  name: string
  /** The teacher's number at the school, or "—" if there is none. */
  employeeId: string
  dept: string
  days: number
  present: number
  late: number
  half: number
  leave: number
  absent: number
  attendancePct: number
  /** The days with another status than "present", newest first. */
  exceptions: { date: DateKey; status: Exclude<StaffDayStatus, 'present'>; note: string | null }[]
}

function teacherSubjectLabel(teacher: Pick<TeacherListItem, 'subjects' | 'dept'> | undefined): string {
  const subjects = teacher?.subjects.map((subject) => subject.trim()).filter(Boolean)
  return subjects?.join(', ') || teacher?.dept.trim() || '—'
}

function toStaffAttendanceMarkRow(
  { id, teacherId, status, checkIn, checkOut, note, dayStatus }: StaffAttendanceMarkDto,
  teachersById: TeachersById,
): StaffAttendanceMarkRow {
  const teacher = teachersById.get(teacherId)
  return {
    id,
    teacherId,
    teacherName: teacher?.name ?? fallbackEntityLabel(teacherId, 'Teacher'),
    subject: teacherSubjectLabel(teacher),
    status,
    checkIn: clockLabel(checkIn) || null,
    checkOut: clockLabel(checkOut) || null,
    note,
    dayStatus,
  }
}

export function countStaffMarks(marks: Pick<StaffAttendanceMarkRow, 'status'>[]): StaffAttendanceCounts {
  const count = (status: StaffDayStatus | null) => marks.filter((mark) => mark.status === status).length
  return {
    total: marks.length,
    present: count('present'),
    late: count('late'),
    absent: count('absent'),
    leave: count('leave'),
    halfDay: count('half-day'),
    unmarked: count(null),
  }
}

const submissionOf = (records: StaffAttendanceMarkDto[]) =>
  records.find(({ submittedAt }) => submittedAt)?.submittedAt ?? null

export function summarizeStaffAttendanceDay(
  records: StaffAttendanceMarkDto[],
  teachersById: TeachersById,
  date: DateKey,
): StaffAttendanceDaySummary {
  requireList(records, 'Staff attendance')
  const marks = records.map((record) => toStaffAttendanceMarkRow(record, teachersById))
  return {
    date,
    dayStatus: marks.some(({ dayStatus }) => dayStatus === 'submitted') ? 'submitted' : 'draft',
    submittedAt: submissionOf(records),
    ...countStaffMarks(marks),
    marks,
  }
}

/** All teachers in the order of the roster, marked or not, followed by those who have marks but have left. */
export function mergeStaffAttendanceRoster(
  summary: StaffAttendanceDaySummary,
  roster: TeacherListItem[],
): StaffAttendanceDaySummary {
  const marked = new Map(summary.marks.map((row) => [row.teacherId, row]))
  const onRoster = new Set(roster.map(({ id }) => id))
  const unmarked = { status: null, checkIn: null, checkOut: null, note: null, dayStatus: summary.dayStatus }
  const marks = [
    ...roster.map((teacher) => ({
      id: `pending:${teacher.id}`,
      teacherId: teacher.id,
      ...unmarked,
      ...marked.get(teacher.id),
      teacherName: teacher.name,
      subject: teacherSubjectLabel(teacher),
    })),
    ...summary.marks
      .filter(({ teacherId }) => !onRoster.has(teacherId))
      .map((row) => ({ ...row, subject: row.subject.trim() || '—' })),
  ]
  return { ...summary, ...countStaffMarks(marks), marks }
}

/** Groups only submitted marks, because drafts may still change. */
function submittedBy(records: StaffAttendanceMarkDto[], field: 'teacherId' | 'attendanceDate') {
  const submitted = records.filter(({ dayStatus }) => dayStatus === 'submitted')
  return [...groupBy(submitted, (record) => record[field])]
}

const newestFirst = (a: { date: DateKey }, b: { date: DateKey }) => (a.date < b.date ? 1 : a.date > b.date ? -1 : 0)

/**
 * Attendance of each teacher, with those who have left at the end. A mark without a status counts as absent once the
 * day is submitted.
 */
export function staffAttendanceOverview(
  records: StaffAttendanceMarkDto[],
  teachersById: TeachersById,
): StaffAttendanceOverviewRow[] {
  // If no teachers could be read, it is unknown who has left.
  const isLeft = (id: Uuid) => teachersById.size > 0 && !teachersById.has(id)
  const rows = submittedBy(records, 'teacherId').map(([id, marks]) => {
    const teacher = teachersById.get(id)
    const { total: days, present, late, halfDay: half, leave } = countStaffMarks(marks)
    return {
      id,
      name: teacher?.name ?? (isLeft(id) ? 'Former teacher' : id.slice(0, 8)),
      employeeId: teacher?.employeeId ?? '—',
      dept: teacher?.dept ?? (isLeft(id) ? 'Has left' : '—'),
      days,
      present,
      late,
      half,
      leave,
      absent: days - present - late - half - leave,
      attendancePct: Math.round(((present + late + half) / days) * 100),
      exceptions: marks
        .flatMap(({ attendanceDate: date, status, note }) =>
          status === 'present' ? [] : [{ date, status: status ?? 'absent', note }],
        )
        .sort(newestFirst),
    }
  })
  return rows.sort((a, b) => Number(isLeft(a.id)) - Number(isLeft(b.id)) || a.name.localeCompare(b.name))
}

export function staffAttendanceHistory(
  records: StaffAttendanceMarkDto[],
  teachersById: TeachersById,
): StaffAttendanceHistoryDay[] {
  return submittedBy(records, 'attendanceDate')
    .map(([date, found]) => summarizeStaffAttendanceDay(found, teachersById, date))
    .sort(newestFirst)
}
