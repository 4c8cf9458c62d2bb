import type { QueryClient } from '@tanstack/react-query'
import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { wireDay } from '../core/api/wireDay.ts'
import type { AccessStatus, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { invalidateAdminModules } from '../core/query/invalidate.ts'
import type { AdminQueryRoot } from '../core/query/keys.ts'
import type { Gender, GuardianRelationship, StudentDto, StudentStatus } from '../data/students.ts'

/** An absent field stays as it is; null clears it. */
export interface StudentUpdateInput {
  firstName?: string
  surname?: string
  displayName?: string
  gender?: Gender
  address?: string | null
  /** In any form that people write. */
  dateOfBirth?: DateKey | null
  classLabel?: string | null
  sectionLabel?: string | null
  rollNo?: string | null
  status?: StudentStatus
  accessStatus?: AccessStatus
  bloodGroup?: string | null
  emergencyContact?: string | null
  house?: string | null
  admissionNumber?: string | null
  legacyCode?: string | null
}

export interface StudentCreateInput extends StudentUpdateInput {
  instituteId: Uuid
  firstName: string
  surname: string
  gender: Gender
  address: string
  status: StudentStatus
  accessStatus: AccessStatus
  /** The service finds the parent by phone or creates one, so the name alone is not sent. */
  parentName?: string
  parentPhone?: string
  parentRelationship?: GuardianRelationship
}

const WIRE_NAMES: Record<keyof StudentUpdateInput, string> = {
  firstName: 'first_name',
  surname: 'surname',
  displayName: 'display_name',
  gender: 'gender',
  address: 'address',
  dateOfBirth: 'date_of_birth',
  classLabel: 'class_label',
  sectionLabel: 'section_label',
  rollNo: 'roll_no',
  status: 'status',
  accessStatus: 'access_status',
  bloodGroup: 'blood_group',
  emergencyContact: 'emergency_contact',
  house: 'house',
  admissionNumber: 'admission_number',
  legacyCode: 'legacy_code',
}

const TRIMMED = new Set<string>(['firstName', 'surname', 'displayName', 'address'])

/** A new student's optional fields are sent as null, not left out. */
const NOT_GIVEN = {
  date_of_birth: null,
  class_label: null,
  section_label: null,
  roll_no: null,
  blood_group: null,
  emergency_contact: null,
  house: null,
  admission_number: null,
  legacy_code: null,
}

function wireFields(fields: StudentUpdateInput): Record<string, string | null> {
  const body: Record<string, string | null> = {}
  for (const [name, wireName] of Object.entries(WIRE_NAMES)) {
    const value = fields[name as keyof StudentUpdateInput]
    if (value === undefined) continue
    if (name === 'dateOfBirth') body[wireName] = wireDay(value, 'date_of_birth')
    else body[wireName] = value !== null && TRIMMED.has(name) ? value.trim() : value
  }
  return body
}

function parentFields({ parentName, parentPhone, parentRelationship }: StudentCreateInput) {
  const [parent_name, parent_phone] = [parentName?.trim(), parentPhone?.trim()]
  return parent_name && parent_phone ? { parent_name, parent_phone, parent_relationship: parentRelationship } : {}
}

/** The answer names the parent when the service has linked one. */
export async function createStudent(input: StudentCreateInput, client = getAdminApiClient()) {
  const institute_id = requireUuid(input.instituteId, 'institute_id')
  const student = wireFields({ ...input, displayName: input.displayName?.trim() || undefined })
  return client.post<StudentDto>('/api/v1/students', {
    institute_id,
    ...NOT_GIVEN,
    ...student,
    ...parentFields(input),
  })
}

export async function updateStudent(studentId: Uuid, changes: StudentUpdateInput, client = getAdminApiClient()) {
  const path = studentPath(studentId)
  const body = wireFields(changes)
  if (Object.keys(body).length === 0) throw new Error('At least one field is required')
  return client.patch<StudentDto>(path, body)
}

/** Moves the student to the institute's recycle bin. */
export async function deleteStudent(studentId: Uuid, client = getAdminApiClient()) {
  await client.delete(studentPath(studentId))
}

const studentPath = (studentId: Uuid) => `/api/v1/students/${requireUuid(studentId, 'student_id')}`

/** Parents name their children, classes count them, and a new student may bring a new parent. */
const SHOW_STUDENTS: AdminQueryRoot[] = [
  'students',
  'student',
  'home',
  'parents',
  'parent',
  'enrollments',
  'classes',
  'class-section',
  'photos',
]

/** After every write of students. An import, which may add classes, names the catalogue as well. */
export const refreshStudents = (cache: QueryClient, instituteId: Uuid, ...alsoStale: AdminQueryRoot[]) =>
  invalidateAdminModules(cache, instituteId, [...SHOW_STUDENTS, ...alsoStale])
