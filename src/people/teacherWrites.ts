import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields, given } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import { wireDay } from '../core/api/wireDay.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { lastTenDigits } from '../core/format/phone.ts'
import { textOrNull } from '../core/format/textOrNull.ts'
import type { PortalAccessLevel, TeacherDto, TeacherStatus, TeachingScope } from '../data/teachers.ts'

/** An absent field stays as it is; a blank one is emptied. */
export interface TeacherChanges {
  displayName?: string
  department?: string
  teachingScope?: TeachingScope
  portalAccessLevel?: PortalAccessLevel
  status?: TeacherStatus
  phone?: string | null
  email?: string | null
  qualification?: string | null
  /** Both days in any form that people write. */
  dateOfBirth?: string | null
  joinedOn?: string | null
  employeeId?: string | null
  legacyCode?: string | null
  /** Subject names. */
  subjects?: string[] | null
  assignedSectionLabels?: string[] | null
  /** All sections of open years that the teacher is to lead: the others lose the teacher. */
  classTeacherSectionIds?: Uuid[]
}

export interface CreateTeacherInput extends Omit<TeacherChanges, 'status'> {
  instituteId: Uuid
  displayName: string
  department: string
  teachingScope: TeachingScope
  portalAccessLevel: PortalAccessLevel
  phone: string
  status?: TeacherStatus | ''
  userProfileId?: Uuid
  /** Who teaches what where; the service creates the links together with the teacher. */
  assignments?: { sectionId: Uuid; subjectId: Uuid }[]
}

export interface ResetCredentialsResult {
  /** "email": a reset link went out. "demo": the answer holds that link. Anything else: only the PIN was cleared. */
  delivery: string
  email?: string
  recoveryLink?: string
}

const INVALID_PHONE = 'A valid 10-digit mobile number is required'

const filled = (texts: string[] | null | undefined) => texts?.map((text) => text.trim()).filter(Boolean) ?? []
/** Null instead of nothing: the field is emptied. */
const listOrNull = (texts: string[] | null) => {
  const names = filled(texts)
  return names.length > 0 ? names : null
}
/** A new record has no use for empty fields. */
const ifAny = <Item>(items: Item[] | undefined) => (items?.length ? items : undefined)

function phoneDigits(phone: string): string {
  const digits = lastTenDigits(phone)
  if (digits.length < 10) throw new Error(INVALID_PHONE)
  return digits
}

const teacherPath = (teacherId: Uuid) => `/api/v1/teachers/${requireUuid(teacherId, 'teacher_id')}`

export async function createTeacher(input: CreateTeacherInput, client = getAdminApiClient()) {
  return client.post<TeacherDto>('/api/v1/teachers', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    display_name: input.displayName.trim(),
    department: input.department.trim(),
    teaching_scope: input.teachingScope,
    portal_access_level: input.portalAccessLevel,
    phone: phoneDigits(input.phone),
    status: input.status || undefined,
    email: input.email?.trim() || undefined,
    qualification: input.qualification?.trim() || undefined,
    date_of_birth: wireDay(input.dateOfBirth, 'date_of_birth') ?? undefined,
    joined_on: wireDay(input.joinedOn, 'joined_on') ?? undefined,
    employee_id: input.employeeId?.trim() || undefined,
    legacy_code: input.legacyCode?.trim() || undefined,
    subjects: ifAny(filled(input.subjects)),
    assigned_section_labels: ifAny(filled(input.assignedSectionLabels)),
    user_profile_id: input.userProfileId,
    assignments: ifAny(
      input.assignments?.map(({ sectionId, subjectId }) => ({ section_id: sectionId, subject_id: subjectId })),
    ),
    class_teacher_section_ids: ifAny(input.classTeacherSectionIds),
  })
}

export async function updateTeacher(teacherId: Uuid, changes: TeacherChanges, client = getAdminApiClient()) {
  const path = teacherPath(teacherId)
  const body = changedFields({
    display_name: changes.displayName?.trim(),
    department: changes.department?.trim(),
    teaching_scope: changes.teachingScope,
    portal_access_level: changes.portalAccessLevel,
    status: changes.status,
    phone: given(changes.phone, (phone) => (phone?.trim() ? phoneDigits(phone) : null)),
    email: given(changes.email, textOrNull),
    qualification: given(changes.qualification, textOrNull),
    date_of_birth: given(changes.dateOfBirth, (day) => wireDay(day, 'date_of_birth')),
    joined_on: given(changes.joinedOn, (day) => wireDay(day, 'joined_on')),
    employee_id: given(changes.employeeId, textOrNull),
    legacy_code: given(changes.legacyCode, textOrNull),
    subjects: given(changes.subjects, listOrNull),
    assigned_section_labels: given(changes.assignedSectionLabels, listOrNull),
    class_teacher_section_ids: changes.classTeacherSectionIds,
  })
  return client.patch<TeacherDto>(path, body)
}

/** For good. */
export async function deleteTeacher(teacherId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(teacherPath(teacherId))
}

/** Clears the PIN of the teachers' app; the teacher sets a new one at the next sign-in. */
export async function resetTeacherCredentials(teacherId: Uuid, client = getAdminApiClient()) {
  return client.post<ResetCredentialsResult>(`${teacherPath(teacherId)}/reset-credentials`, {})
}
