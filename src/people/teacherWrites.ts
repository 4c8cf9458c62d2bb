import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields, given, toWire } from '../core/api/changes.ts'
import { withChoicesOfOthers } from '../core/api/choices.ts'
import { requireUuid } from '../core/api/ids.ts'
import { pagePath } from '../core/api/lists.ts'
import { wireDay } from '../core/api/wireDay.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { phoneNumberIn } from '../core/format/phone.ts'
import { singleSpaced } from '../core/format/searchText.ts'
import { textOrNull } from '../core/format/textOrNull.ts'
import type { PortalAccessLevel, TeacherDto, TeacherStatus, TeachingScope } from '../data/people/teachers.ts'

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
  /** `dateOfBirth` and `joinedOn` may have any format that `wireDay` accepts. */
  dateOfBirth?: string | null
  joinedOn?: string | null
  employeeId?: string | null
  legacyCode?: string | null
  /** Subject names. */
  subjects?: string[] | null
  assignedSectionLabels?: string[] | null
  /** The complete list of sections in open years that the teacher leads. Sections left out lose their class teacher. */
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
  /** The subject taught in each section. The service creates these links together with the teacher. */
  assignments?: { sectionId: Uuid; subjectId: Uuid }[]
}

export interface ResetCredentialsResult {
  /**
   * "email": a reset link was sent. "demo": the response contains that link. Anything else: only the PIN was cleared.
   */
  delivery: string
  email?: string
  recoveryLink?: string
}

const INVALID_PHONE = 'A valid 10-digit mobile number is required'

const filled = (texts: string[] | null | undefined) => texts?.map((text) => text.trim()).filter(Boolean) ?? []
/** Returns null for an empty list, because the service clears a field when it receives null. */
const listOrNull = (texts: string[] | null) => {
  const names = filled(texts)
  return names.length > 0 ? names : null
}
/** Returns undefined for an empty list, which leaves the field out of a new record. */
const ifAny = <Item>(items: Item[] | undefined) => (items?.length ? items : undefined)

function phoneDigits(phone: string): string {
  const digits = phoneNumberIn(phone)
  if (!digits) throw new Error(INVALID_PHONE)
  return digits
}

const teacherPath = (teacherId: Uuid) => `/api/v1/teachers/${requireUuid(teacherId, 'teacher_id')}`

export async function createTeacher(teacher: CreateTeacherInput, client = getAdminApiClient()) {
  const body = toWire({
    ...teacher,
    instituteId: requireUuid(teacher.instituteId, 'institute_id'),
    displayName: singleSpaced(teacher.displayName),
    department: teacher.department.trim(),
    phone: phoneDigits(teacher.phone),
    status: teacher.status || undefined,
    email: teacher.email?.trim() || undefined,
    qualification: teacher.qualification?.trim() || undefined,
    dateOfBirth: wireDay(teacher.dateOfBirth, 'date_of_birth') ?? undefined,
    joinedOn: wireDay(teacher.joinedOn, 'joined_on') ?? undefined,
    employeeId: teacher.employeeId?.trim() || undefined,
    legacyCode: teacher.legacyCode?.trim() || undefined,
    subjects: ifAny(filled(teacher.subjects)),
    assignedSectionLabels: ifAny(filled(teacher.assignedSectionLabels)),
    assignments: ifAny(teacher.assignments?.map((assignment) => toWire(assignment))),
    classTeacherSectionIds: ifAny(teacher.classTeacherSectionIds),
  })
  const { display_name: displayName, phone } = body
  const list = pagePath('/api/v1/teachers', body.institute_id, { q: phone })
  const recognise = { in: list, like: { displayName, phone }, isUnique: true, checkExistingFirst: true }
  return client.post<TeacherDto>('/api/v1/teachers', body, { recognise })
}

/**
 * `previous`: the changed lists as they were before editing, to keep what colleagues change meanwhile. Without it, the
 * lists are replaced.
 */
export async function updateTeacher(
  teacherId: Uuid,
  { previous, ...changes }: TeacherChanges & { previous?: Pick<TeacherChanges, 'subjects' | 'assignedSectionLabels'> },
  client = getAdminApiClient(),
) {
  const path = teacherPath(teacherId)
  const fields = {
    ...changes,
    displayName: given(changes.displayName, singleSpaced),
    department: changes.department?.trim(),
    phone: given(changes.phone, (phone) => (phone?.trim() ? phoneDigits(phone) : null)),
    email: given(changes.email, textOrNull),
    qualification: given(changes.qualification, textOrNull),
    dateOfBirth: given(changes.dateOfBirth, (day) => wireDay(day, 'date_of_birth')),
    joinedOn: given(changes.joinedOn, (day) => wireDay(day, 'joined_on')),
    employeeId: given(changes.employeeId, textOrNull),
    legacyCode: given(changes.legacyCode, textOrNull),
    subjects: given(changes.subjects, listOrNull),
    assignedSectionLabels: given(changes.assignedSectionLabels, listOrNull),
  }
  const body = changedFields(toWire({ ...fields, previous: given(previous, toWire) }))
  return client.patch<TeacherDto>(path, body, { complete: previous && { withChoicesOfOthers } })
}

/** Deletes the teacher permanently. */
export async function deleteTeacher(teacherId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(teacherPath(teacherId))
}

/** Clears the PIN of the teachers' app; the teacher sets a new one at the next sign-in. */
export async function resetTeacherCredentials(teacherId: Uuid, client = getAdminApiClient()) {
  const path = `${teacherPath(teacherId)}/reset-credentials`
  // Not queued while offline, because the user needs the response now.
  return client.post<ResetCredentialsResult>(path, {}, { skipOfflineQueue: true })
}
