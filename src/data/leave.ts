import { getAdminApiClient } from '../core/api/admin.ts'
import { toWire } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import { type DateKey, toUtcDateKey } from '../core/format/dates.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../core/query/useAdminQuery.ts'
import { DAY_MS } from '../core/timing/durations.ts'
import type { ById } from './byId.ts'
import type { ClassDto, SectionDto } from './classes/classes.ts'
import { shortClassSectionLabel } from './classes/classSectionLabel.ts'
import { shortEntityLabel } from './entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from './loading.ts'
import type { StudentListItem } from './people/students.ts'
import { loadTeacherLookup, type TeacherListItem } from './people/teachers.ts'

export interface LeaveRequestDto {
  id: Uuid
  instituteId: Uuid
  subjectKind: 'student' | 'teacher'
  studentId: Uuid | null
  teacherId: Uuid | null
  requestedByUserId: Uuid | null
  /** `classId` and `sectionId` are only set for a student's leave. */
  classId: Uuid | null
  sectionId: Uuid | null
  /** Free text: "Sick leave". */
  leaveType: string
  startDate: DateKey
  /** The last day of the leave. */
  endDate: DateKey
  reason: string | null
  status: 'pending' | 'approved' | 'rejected' | 'ignored' | 'cancelled'
  /** Who is to decide on the leave. Only set for a teacher's leave. */
  intendedApproverRole: 'institute_admin' | 'principal' | null
  decisionNote: string | null
  createdAt: IsoTime
}

export interface LeaveRequestItem {
  id: Uuid
  subjectKind: LeaveRequestDto['subjectKind']
  name: string
  /** The student's class: "Class 10-A". Only for a student's leave. */
  className: string
  /** The teacher's department. Only for a teacher's leave. */
  dept: string
  from: string
  to: string
  days: number
  reason: string
  status: LeaveRequestDto['status']
  /** The day of the request. */
  applied: string
  type: string
  /** Who is to decide on a teacher's leave. */
  toRole: string
  decisionNote: string | null
}

/** The records that names are taken from. Undefined while loading. */
interface LeaveLookups {
  studentsById?: ById<StudentListItem>
  teachersById?: ById<TeacherListItem>
  classesById?: ById<ClassDto>
  sectionsById?: ById<SectionDto>
}

interface LeaveFilter {
  instituteId: Uuid
  subjectKind?: LeaveRequestDto['subjectKind']
  status?: string
  studentId?: Uuid
  teacherId?: Uuid
}

export async function listLeaveRequests(filter: LeaveFilter, client = getAdminApiClient()) {
  const instituteId = requireUuid(filter.instituteId, 'institute_id')
  return client.get<LeaveRequestDto[]>(withQuery('/api/v1/leave/requests', toWire({ ...filter, instituteId })))
}

/** Counts both the first and the last day. 0 for invalid dates, or when the leave ends before it starts. */
export function leaveDayCount(startDate: DateKey, endDate: DateKey): number {
  const days = Math.round((Date.parse(endDate) - Date.parse(startDate)) / DAY_MS) + 1
  return days > 0 ? days : 0
}

const APPROVERS = { institute_admin: 'Institute admin', principal: 'Principal' }

function leaveClassSectionLabel(
  { studentId, classId, sectionId }: Pick<LeaveRequestDto, 'studentId' | 'classId' | 'sectionId'>,
  { studentsById, classesById, sectionsById }: LeaveLookups,
): string {
  const section = sectionsById?.get(sectionId ?? '')
  if (section)
    return shortClassSectionLabel(classesById?.get(section.classId)?.name ?? section.classId.slice(0, 8), section.name)
  const className = classesById?.get(classId ?? '')?.name
  if (className) return className
  if (!sectionsById || !studentsById) return '…'
  const { classLabel, sectionLabel } = studentsById.get(studentId ?? '') ?? {}
  if (classLabel) return shortClassSectionLabel(classLabel, sectionLabel ?? '')
  if (sectionId) return shortEntityLabel(sectionId, 'Sec')
  return classId ? shortEntityLabel(classId, 'Cls') : '—'
}

/** Who asks for leave: a student with the class, or a teacher with the department and the approver. */
function personOf(request: LeaveRequestDto, lookups: LeaveLookups) {
  const { subjectKind, studentId, teacherId, requestedByUserId, intendedApproverRole } = request
  const isStudent = subjectKind === 'student'
  const id = isStudent ? studentId : teacherId
  const student = isStudent ? lookups.studentsById?.get(id ?? '') : undefined
  const teacher = isStudent ? undefined : lookups.teachersById?.get(id ?? '')
  const unnamed = id
    ? shortEntityLabel(id, isStudent ? 'Student' : 'Teacher')
    : shortEntityLabel(requestedByUserId ?? '—', 'User')
  return {
    name: student?.name ?? teacher?.name ?? (isStudent && !lookups.studentsById ? '…' : unnamed),
    className: isStudent ? leaveClassSectionLabel(request, lookups) : '—',
    dept: teacher?.dept.trim() || '—',
    toRole: (!isStudent && intendedApproverRole && APPROVERS[intendedApproverRole]) || '—',
  }
}

/** The day of a time, or a dash for none. */
const utcDay = (time: IsoTime) => (Number.isNaN(Date.parse(time)) ? '—' : toUtcDateKey(new Date(time)))

export function leaveRequestDtoToItem(request: LeaveRequestDto, lookups: LeaveLookups): LeaveRequestItem {
  const { id, subjectKind, startDate, endDate, reason, status, createdAt, leaveType, decisionNote } = request
  return {
    id,
    subjectKind: subjectKind === 'student' ? 'student' : 'teacher',
    ...personOf(request, lookups),
    from: startDate || '—',
    to: endDate || '—',
    days: leaveDayCount(startDate, endDate),
    reason: reason ?? '',
    status,
    applied: utcDay(createdAt),
    type: leaveType,
    decisionNote,
  }
}

/**
 * Returns a function that loads leave requests. Students' names are left out, because reading all students takes many
 * times as long as reading the requests.
 */
const leaveLoader =
  (filter: Omit<LeaveFilter, 'instituteId'>, failed: string) =>
  async (instituteId: Uuid | null): Promise<AdminListResult<LeaveRequestItem>> =>
    loadMappedList(
      instituteId,
      (id) => Promise.all([listLeaveRequests({ instituteId: id, ...filter }), loadTeacherLookup(id)]),
      ([requests, teachersById]) => requests.map((request) => leaveRequestDtoToItem(request, { teachersById })),
      failed,
    )

export const loadLeaveRequests = leaveLoader({}, 'Failed to load leave requests')
export const leaveRequestsQuery = instituteQuery(adminQueryKeys.leave, loadLeaveRequests)
export const useLeaveRequestsQuery = adminQueryHook(leaveRequestsQuery)

/** Returns a function that loads leave requests as the service sends them. */
function leaveDtoLoader(filter: Omit<LeaveFilter, 'instituteId'>) {
  return async (instituteId: Uuid | null): Promise<AdminListResult<LeaveRequestDto>> =>
    loadMappedList(
      instituteId,
      (id) => listLeaveRequests({ instituteId: id, ...filter }),
      (requests) => requireList(requests, 'Leave requests'),
      'Failed to load leave requests',
    )
}

/** Without names, which `useStudentLeave` adds: reading all students takes many times as long as the requests. */
export const loadStudentLeave = leaveDtoLoader({ subjectKind: 'student' })

export const useStudentLeaveQuery = adminQueryHook(
  instituteQuery((id) => adminQueryKeys.leave(id, 'students'), loadStudentLeave),
)

/** Used by attendance registers to show which students are on leave. */
export const loadApprovedStudentLeave = leaveDtoLoader({ subjectKind: 'student', status: 'approved' })

export const approvedStudentLeaveQuery = instituteQuery(
  (id) => adminQueryKeys.leave(id, 'students', 'approved'),
  loadApprovedStudentLeave,
)
export const useApprovedStudentLeaveQuery = adminQueryHook(approvedStudentLeaveQuery)

export const studentsOnLeave = (approved: readonly LeaveRequestDto[], day: DateKey): ReadonlySet<Uuid> =>
  new Set(
    approved.flatMap(({ studentId, startDate, endDate }) =>
      studentId && startDate <= day && day <= endDate ? [studentId] : [],
    ),
  )

/** Only teachers' leave, because class teachers decide on that of students. */
export const loadPendingTeacherLeave = leaveLoader(
  { subjectKind: 'teacher', status: 'pending' },
  'Failed to load leave',
)

export const pendingTeacherLeaveQuery = instituteQuery(
  (id) => adminQueryKeys.leave(id, 'pending'),
  loadPendingTeacherLeave,
)
export const usePendingTeacherLeaveQuery = adminQueryHook(pendingTeacherLeaveQuery)
