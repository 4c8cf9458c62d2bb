import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

export interface LeaveRequestDto {
  id: Uuid
  instituteId: Uuid
  subjectKind: 'student' | 'teacher'
  studentId: Uuid | null
  teacherId: Uuid | null
  requestedByUserId: Uuid | null
  /** Students only, like `sectionId`. */
  classId: Uuid | null
  sectionId: Uuid | null
  /** Free text: "Sick leave". */
  leaveType: string
  startDate: DateKey
  /** The last day of the leave. */
  endDate: DateKey
  reason: string | null
  status: 'pending' | 'approved' | 'rejected' | 'ignored' | 'cancelled'
  /** Teachers only. */
  intendedApproverRole: 'institute_admin' | 'principal' | null
  decisionNote: string | null
  createdAt: IsoTime
}

export interface LeaveFilter {
  instituteId: Uuid
  subjectKind?: LeaveRequestDto['subjectKind']
  status?: string
  studentId?: Uuid
  teacherId?: Uuid
}

export async function listLeaveRequests(
  { instituteId, subjectKind, status, studentId, teacherId }: LeaveFilter,
  client = getAdminApiClient(),
) {
  return client.get<LeaveRequestDto[]>(
    withQuery('/api/v1/leave/requests', {
      institute_id: requireUuid(instituteId, 'institute_id'),
      subject_kind: subjectKind,
      status,
      student_id: studentId,
      teacher_id: teacherId,
    }),
  )
}
