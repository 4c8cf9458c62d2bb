import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../core/query/useAdminQuery.ts'
import { ageLabel } from './ageLabel.ts'
import { shortEntityLabel } from './entityLabel.ts'
import {
  type AdminListResult,
  type AdminLoadResult,
  loadForInstitute,
  loadMappedList,
  orNone,
  requireList,
} from './loading.ts'
import { loadStudentsDirectory, studentDtosToListItems } from './students.ts'
import { loadTeachersDirectory, teacherDtosToListItems } from './teachers.ts'

export type ComplaintStatus =
  'draft' | 'pending' | 'review' | 'forwarded' | 'resolved' | 'closed' | 'rejected' | 'archived'

export interface ComplaintDto {
  id: Uuid
  instituteId: Uuid
  title: string
  body: string
  /** Free text: "general". */
  category: string
  priority: 'low' | 'medium' | 'high'
  destination: 'principal_admin' | 'class_teacher'
  status: ComplaintStatus
  studentId: Uuid | null
  teacherId: Uuid | null
  requestedByUserId: Uuid | null
  responseNote: string | null
  createdAt: IsoTime
}

/** The column of the board. Drafts and archived complaints stand in none. */
export type ComplaintViewStatus = 'pending' | 'review' | 'resolved' | 'rejected'

export interface ComplaintListItem {
  id: Uuid
  title: string
  from: string
  role: string
  destination: ComplaintDto['destination']
  priority: 'High' | 'Medium' | 'Low'
  status: ComplaintViewStatus
  /** What the service calls the status: it decides on the next steps. */
  backendStatus: ComplaintStatus
  time: string
  body: string
  responseNote: string | null
}

interface ComplaintFilter {
  instituteId: Uuid
  status?: ComplaintStatus
  destination?: ComplaintDto['destination']
  priority?: ComplaintDto['priority']
  studentId?: Uuid
  teacherId?: Uuid
}

export async function listComplaints(filter: ComplaintFilter, client = getAdminApiClient()) {
  const { instituteId, status, destination, priority, studentId: student_id, teacherId: teacher_id } = filter
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<ComplaintDto[]>(
    withQuery('/api/v1/complaints', { institute_id, status, destination, priority, student_id, teacher_id }),
  )
}

const isOpen = ({ status }: Pick<ComplaintDto, 'status'>) => ['pending', 'review', 'forwarded'].includes(status)

/** How many wait for the principal or the office. */
export const countPendingPrincipalComplaints = (complaints: readonly Pick<ComplaintDto, 'destination' | 'status'>[]) =>
  complaints.filter((complaint) => complaint.destination === 'principal_admin' && isOpen(complaint)).length

/** For screens that show nothing but the count: the list also reads the names of all people. */
export async function loadPendingComplaintsCount(
  instituteId: Uuid | null,
): Promise<AdminLoadResult<{ count: number }>> {
  const load = async (id: Uuid) => ({
    count: countPendingPrincipalComplaints(requireList(await listComplaints({ instituteId: id }), 'Complaints')),
  })
  return loadForInstitute(instituteId, { count: 0 }, load, 'Failed to load complaints')
}

export const VIEW_STATUSES: Partial<Record<ComplaintStatus, ComplaintViewStatus>> = {
  pending: 'pending',
  review: 'review',
  forwarded: 'review',
  resolved: 'resolved',
  closed: 'resolved',
  rejected: 'rejected',
}

const PRIORITY_LABELS = { high: 'High', medium: 'Medium', low: 'Low' } as const

function requesterOf(complaint: ComplaintDto, names: ReadonlyMap<Uuid, string>): string {
  const { studentId, teacherId, requestedByUserId } = complaint
  if (studentId) return names.get(studentId) ?? shortEntityLabel(studentId, 'Student')
  if (teacherId) return names.get(teacherId) ?? shortEntityLabel(teacherId, 'Teacher')
  return requestedByUserId ? shortEntityLabel(requestedByUserId, 'User') : 'Requester'
}

/** `names` are those of students and teachers, by id. */
export function complaintDtosToItems(
  complaints: ComplaintDto[],
  names: ReadonlyMap<Uuid, string>,
): ComplaintListItem[] {
  return complaints.flatMap((complaint) => {
    const { id, title, category, destination, priority, status: backendStatus, createdAt, body } = complaint
    const status = VIEW_STATUSES[backendStatus]
    if (!status) return []
    return {
      id,
      title,
      from: requesterOf(complaint, names),
      role: category?.trim() || 'Requester',
      destination: destination ?? 'principal_admin',
      priority: PRIORITY_LABELS[priority] ?? 'Low',
      status,
      backendStatus,
      time: ageLabel(createdAt),
      body,
      responseNote: complaint.responseNote,
    }
  })
}

export async function loadComplaintsList(instituteId: Uuid | null): Promise<AdminListResult<ComplaintListItem>> {
  return loadMappedList(
    instituteId,
    (id) =>
      Promise.all([
        listComplaints({ instituteId: id }),
        orNone(loadStudentsDirectory(id)),
        orNone(loadTeachersDirectory(id)),
      ]),
    ([complaints, students, teachers]) => {
      const people = [...studentDtosToListItems(students), ...teacherDtosToListItems(teachers)]
      return complaintDtosToItems(
        requireList(complaints, 'Complaints'),
        new Map(people.map((person) => [person.id, person.name])),
      )
    },
    'Failed to load complaints',
  )
}

export const complaintsQuery = instituteQuery(adminQueryKeys.complaints, loadComplaintsList)
export const useComplaintsListQuery = adminQueryHook(complaintsQuery)

/** For the seconds in which all students are read to name a few. */
export async function loadUnnamedComplaints(instituteId: Uuid | null): Promise<AdminListResult<ComplaintListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listComplaints({ instituteId: id }),
    (complaints) => {
      const people = requireList(complaints, 'Complaints').flatMap(({ studentId, teacherId }) => [studentId, teacherId])
      return complaintDtosToItems(complaints, new Map(people.map((id) => [id ?? '', '…'])))
    },
    'Failed to load complaints',
  )
}

export const useUnnamedComplaintsQuery = adminQueryHook(
  instituteQuery((id) => adminQueryKeys.complaints(id, 'unnamed'), loadUnnamedComplaints),
)

export const pendingComplaintsQuery = instituteQuery(
  (id) => adminQueryKeys.complaints(id, 'pending'),
  loadPendingComplaintsCount,
)
