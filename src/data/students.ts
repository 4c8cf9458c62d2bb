import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { fetchAllCursorPages, fetchCursorPage, pagePath, withRateLimitRetry } from '../core/api/lists.ts'
import type { AccessStatus, IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { adminCacheKey, cachedAdminFetch } from '../core/query/memoryCache.ts'

export type Gender = 'female' | 'male' | 'other' | 'prefer_not_to_say'
export type StudentStatus = 'active' | 'at-risk' | 'watch' | 'inactive' | 'graduated'
export type GuardianRelationship = 'mother' | 'father' | 'guardian'

export interface StudentDto {
  id: Uuid
  instituteId: Uuid
  firstName: string
  surname: string
  displayName: string
  /** "Class 10" */
  classLabel: string | null
  /** "A" */
  sectionLabel: string | null
  rollNo: string | null
  admissionNumber: string | null
  status: StudentStatus
  accessStatus: AccessStatus
  gender: Gender
  dateOfBirth: DateKey | null
  address: string | null
  bloodGroup: string | null
  emergencyContact: string | null
  house: string | null
  legacyCode: string | null
  /** Null: the student has no photo, so no photo link is asked for. */
  photoAssetPath: string | null
  /** Set when the student has a portal login. */
  userProfileId: Uuid | null
  updatedAt: IsoTime
  /** Only in the answer to a create that linked a parent. */
  parentId?: Uuid
}

/** A parent, seen from the student. */
export interface GuardianLinkDto {
  linkId: Uuid
  parentId: Uuid
  parentName: string
  relationship: GuardianRelationship
  isPrimary: boolean
  isEmergencyContact: boolean
  phone: string | null
  email: string | null
}

export interface StudentFilter {
  instituteId: Uuid
  status?: string
  classLabel?: string
  sectionLabel?: string
  q?: string
}

function studentsPath({ instituteId, status, classLabel, sectionLabel, q }: StudentFilter, cursor?: string | null) {
  const filters = { status, class_label: classLabel?.trim(), section_label: sectionLabel?.trim(), q: q?.trim() }
  return pagePath('/api/v1/students', requireUuid(instituteId, 'institute_id'), filters, cursor)
}

export async function listStudentsPage(filter: StudentFilter & { cursor?: string }, client = getAdminApiClient()) {
  return fetchCursorPage<StudentDto>(client, studentsPath(filter, filter.cursor))
}

export async function listStudents(filter: StudentFilter, client = getAdminApiClient()) {
  return fetchAllCursorPages<StudentDto>(client, (cursor) => studentsPath(filter, cursor))
}

export async function getStudent(studentId: Uuid, client = getAdminApiClient()) {
  return client.get<StudentDto>(`/api/v1/students/${requireUuid(studentId, 'student_id')}`)
}

export async function getStudentGuardians(studentId: Uuid, client = getAdminApiClient()) {
  return client.get<GuardianLinkDto[]>(`/api/v1/students/${requireUuid(studentId, 'student_id')}/guardians`)
}

/** All students of the institute, shared by the screens that open together. */
export async function loadStudentsDirectory(instituteId: Uuid) {
  return cachedAdminFetch(adminCacheKey('students-dir', instituteId), () =>
    withRateLimitRetry(() => listStudents({ instituteId })),
  )
}
