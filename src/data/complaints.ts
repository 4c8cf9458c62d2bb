import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../core/query/useAdminQuery.ts'
import { shortEntityLabel } from './entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList, rowsOrEmpty } from './loading.ts'
import { ageLabel } from './people/ageLabel.ts'
import { loadStudentsDirectory, studentDtosToListItems } from './people/students.ts'
import { loadTeachersDirectory, teacherDtosToListItems } from './people/teachers.ts'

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

/** The column of the board. Drafts and archived complaints are not shown. */
export type ComplaintViewStatus = 'pending' | 'review' | 'resolved' | 'rejected'

export interface ComplaintListItem {
  id: Uuid
  title: string
  from: string
  /** Id of the student or teacher who complained, else of the user account. */
  personId: Uuid | null
  role: string
  destination: ComplaintDto['destination']
  priority: 'High' | 'Medium' | 'Low'
  status: ComplaintViewStatus
  /** The service's own status, which decides on the possible next steps. */
  backendStatus: ComplaintStatus
  time: string
  createdAt: IsoTime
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

async function listComplaints(filter: ComplaintFilter, client = getAdminApiClient()) {
  const { instituteId, status, destination, priority, studentId: student_id, teacherId: teacher_id } = filter
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<ComplaintDto[]>(
    withQuery('/api/v1/complaints', { institute_id, status, destination, priority, student_id, teacher_id }),
  )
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

/**
 * Returns a placeholder for the name of the person who complained: "Student 0123abcd". Does not show the id of a user
 * account, because it would mean nothing to users.
 */
function requesterOf({ studentId, teacherId }: ComplaintDto): string {
  if (studentId) return shortEntityLabel(studentId, 'Student')
  if (teacherId) return shortEntityLabel(teacherId, 'Teacher')
  return 'Requester'
}

export function complaintDtosToItems(complaints: ComplaintDto[]): ComplaintListItem[] {
  return complaints.flatMap((complaint) => {
    const { id, title, category, destination, priority, status: backendStatus, createdAt, body } = complaint
    const status = VIEW_STATUSES[backendStatus]
    if (!status) return []
    return {
      id,
      title,
      from: requesterOf(complaint),
      personId: complaint.studentId ?? complaint.teacherId ?? complaint.requestedByUserId,
      role: category?.trim() || 'Requester',
      destination: destination ?? 'principal_admin',
      priority: PRIORITY_LABELS[priority] ?? 'Low',
      status,
      backendStatus,
      time: ageLabel(createdAt),
      createdAt,
      body,
      responseNote: complaint.responseNote,
    }
  })
}

export async function loadComplaintsList(instituteId: Uuid | null): Promise<AdminListResult<ComplaintListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listComplaints({ instituteId: id }),
    (complaints) => complaintDtosToItems(requireList(complaints, 'Complaints')),
    'Failed to load complaints',
  )
}

/** Number of open complaints addressed to the principal or the office. */
export const countPendingPrincipalComplaints = (
  complaints: readonly Pick<ComplaintListItem, 'destination' | 'backendStatus'>[],
) =>
  complaints.filter(
    ({ destination, backendStatus }) =>
      destination === 'principal_admin' && ['pending', 'review', 'forwarded'].includes(backendStatus),
  ).length

export const complaintsQuery = instituteQuery(adminQueryKeys.complaints, loadComplaintsList)
export const useComplaintsListQuery = adminQueryHook(complaintsQuery)

type Names = Readonly<Record<Uuid, string>>

/**
 * The names of all students and teachers. A separate query, because loading them takes many times as long as loading
 * the complaints.
 */
export const peopleNamesQuery = instituteQuery(
  (id) => adminQueryKeys.complaints(id, 'people'),
  async (id): Promise<Names> => {
    const [students, teachers] = await Promise.all([
      rowsOrEmpty(loadStudentsDirectory(id ?? '')),
      rowsOrEmpty(loadTeachersDirectory(id ?? '')),
    ])
    const people = [...studentDtosToListItems(students), ...teacherDtosToListItems(teachers)]
    return Object.fromEntries(people.map((person) => [person.id, person.name]))
  },
)
export const usePeopleNamesQuery = adminQueryHook(peopleNamesQuery)

/** Adds the names of those who complained. `names` is undefined while loading. */
export const withRequesters = (
  complaints: readonly ComplaintListItem[],
  names: Names | undefined,
  members: ReadonlyMap<Uuid, string>,
) =>
  complaints.map((complaint) => {
    const { personId } = complaint
    if (!personId) return complaint
    return { ...complaint, from: members.get(personId) ?? (names ? (names[personId] ?? complaint.from) : '…') }
  })
