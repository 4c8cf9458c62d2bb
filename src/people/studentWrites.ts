import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields, given } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import { wireDay } from '../core/api/wireDay.ts'
import type { AccessStatus, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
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

const studentPath = (studentId: Uuid) => `/api/v1/students/${requireUuid(studentId, 'student_id')}`

/** The answer names the parent when the service has linked one. */
export async function createStudent(input: StudentCreateInput, client = getAdminApiClient()) {
  return client.post<StudentDto>('/api/v1/students', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    first_name: input.firstName.trim(),
    surname: input.surname.trim(),
    display_name: input.displayName?.trim() || undefined,
    gender: input.gender,
    address: input.address.trim(),
    date_of_birth: wireDay(input.dateOfBirth, 'date_of_birth'),
    class_label: input.classLabel ?? null,
    section_label: input.sectionLabel ?? null,
    roll_no: input.rollNo ?? null,
    status: input.status,
    access_status: input.accessStatus,
    blood_group: input.bloodGroup ?? null,
    emergency_contact: input.emergencyContact ?? null,
    house: input.house ?? null,
    admission_number: input.admissionNumber ?? null,
    legacy_code: input.legacyCode ?? null,
    ...parentFields(input),
  })
}

function parentFields({ parentName, parentPhone, parentRelationship }: StudentCreateInput) {
  const [parent_name, parent_phone] = [parentName?.trim(), parentPhone?.trim()]
  return parent_name && parent_phone ? { parent_name, parent_phone, parent_relationship: parentRelationship } : {}
}

export async function updateStudent(studentId: Uuid, changes: StudentUpdateInput, client = getAdminApiClient()) {
  const path = studentPath(studentId)
  const body = changedFields({
    first_name: changes.firstName?.trim(),
    surname: changes.surname?.trim(),
    display_name: changes.displayName?.trim(),
    gender: changes.gender,
    address: given(changes.address, (address) => address?.trim() ?? null),
    date_of_birth: given(changes.dateOfBirth, (day) => wireDay(day, 'date_of_birth')),
    class_label: changes.classLabel,
    section_label: changes.sectionLabel,
    roll_no: changes.rollNo,
    status: changes.status,
    access_status: changes.accessStatus,
    blood_group: changes.bloodGroup,
    emergency_contact: changes.emergencyContact,
    house: changes.house,
    admission_number: changes.admissionNumber,
    legacy_code: changes.legacyCode,
  })
  return client.patch<StudentDto>(path, body)
}

/** Moves the student to the institute's recycle bin. */
export async function deleteStudent(studentId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(studentPath(studentId))
}
