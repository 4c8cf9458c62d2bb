import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { fetchAllCursorPages, fetchCursorPage, pagePath, withRateLimitRetry } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { adminCacheKey, cachedAdminFetch } from '../core/query/memoryCache.ts'

export type TeachingScope = 'subject_teacher' | 'activity_coordinator' | 'dual_role'
export type PortalAccessLevel = 'faculty_grading' | 'faculty_only' | 'read_only'
export type TeacherStatus = 'active' | 'on_leave' | 'pending'

export interface TeacherDto {
  id: Uuid
  instituteId: Uuid
  displayName: string
  department: string | null
  teachingScope: TeachingScope
  portalAccessLevel: PortalAccessLevel
  status: TeacherStatus
  email: string | null
  /** Ten digits. */
  phone: string | null
  employeeId: string | null
  legacyCode: string | null
  qualification: string | null
  joinedOn: DateKey | null
  dateOfBirth: DateKey | null
  /** Subject names. */
  subjects: string[]
  /** "CLASS-10-A": class code, hyphen, section code. */
  assignedSectionLabels: string[]
  photoAssetPath: string | null
  userProfileId: Uuid | null
  updatedAt: IsoTime
  /** Only in the answer to a create. */
  assignmentIds?: Uuid[]
}

export interface TeacherFilter {
  instituteId: Uuid
  status?: string
  teachingScope?: string
  q?: string
}

function teachersPath({ instituteId, status, teachingScope, q }: TeacherFilter, cursor?: string | null) {
  const filters = { status, teaching_scope: teachingScope, q: q?.trim() }
  return pagePath('/api/v1/teachers', requireUuid(instituteId, 'institute_id'), filters, cursor)
}

export async function listTeachersPage(filter: TeacherFilter & { cursor?: string }, client = getAdminApiClient()) {
  return fetchCursorPage<TeacherDto>(client, teachersPath(filter, filter.cursor))
}

export async function listAllTeachers(filter: TeacherFilter, client = getAdminApiClient()) {
  return fetchAllCursorPages<TeacherDto>(client, (cursor) => teachersPath(filter, cursor))
}

export async function getTeacher(teacherId: Uuid, client = getAdminApiClient()) {
  return client.get<TeacherDto>(`/api/v1/teachers/${requireUuid(teacherId, 'teacher_id')}`)
}

/** All teachers of the institute, shared by the screens that open together. */
export async function loadTeachersDirectory(instituteId: Uuid) {
  return cachedAdminFetch(adminCacheKey('teachers-dir', instituteId), () =>
    withRateLimitRetry(() => listAllTeachers({ instituteId })),
  )
}
