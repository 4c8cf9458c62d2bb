import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields, given, toWire } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import { pagePath } from '../core/api/lists.ts'
import { wireDay } from '../core/api/wireDay.ts'
import type { AccessStatus, Uuid } from '../core/api/wireTypes.ts'
import type { WriteOptions } from '../core/api/write.ts'
import type { DateKey } from '../core/format/dates.ts'
import { withUsualDigits } from '../core/format/digits.ts'
import { singleSpaced } from '../core/format/searchText.ts'
import type { Gender, GuardianRelationship, StudentDto, StudentStatus } from '../data/people/students.ts'

/** An absent field stays as it is; null clears it. */
export interface StudentUpdateInput {
  firstName?: string
  surname?: string
  displayName?: string
  gender?: Gender
  address?: string | null
  /** In any date format that `wireDay` accepts. */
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
  /** The parent is sent only with both name and phone: the service finds the parent by phone or creates one. */
  parentName?: string
  parentPhone?: string
  parentRelationship?: GuardianRelationship
  /** Known students with the same name, so that none of them is mistaken for the new one. */
  namesakes?: Uuid[]
}

const NUMBERS = ['rollNo', 'admissionNumber', 'emergencyContact']

const withUsualNumbers = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]: [string, unknown]) => [
      name,
      NUMBERS.includes(name) && typeof value === 'string' ? withUsualDigits(value) : value,
    ]),
  ) as Fields

const studentPath = (studentId: Uuid) => `/api/v1/students/${requireUuid(studentId, 'student_id')}`

const NOTHING_KNOWN = {
  classLabel: null,
  sectionLabel: null,
  rollNo: null,
  bloodGroup: null,
  emergencyContact: null,
  house: null,
  admissionNumber: null,
  legacyCode: null,
}

/** The response contains the parent's id if the service has linked one. */
export async function createStudent(
  { parentName, parentPhone, parentRelationship, namesakes, ...student }: StudentCreateInput,
  client = getAdminApiClient(),
  options: Pick<WriteOptions<StudentDto>, 'memory' | 'correct' | 'afterwards'> = {},
) {
  const parent = { parentName: given(parentName, singleSpaced), parentPhone: parentPhone?.trim(), parentRelationship }
  const body = toWire({
    ...NOTHING_KNOWN,
    ...withUsualNumbers(student),
    instituteId: requireUuid(student.instituteId, 'institute_id'),
    firstName: singleSpaced(student.firstName),
    surname: singleSpaced(student.surname),
    displayName: given(student.displayName, singleSpaced) || undefined,
    address: student.address.trim(),
    dateOfBirth: wireDay(student.dateOfBirth, 'date_of_birth'),
    ...(parent.parentName && parent.parentPhone && parent),
  })
  const { first_name: firstName, surname, date_of_birth: dateOfBirth, admission_number: admissionNumber } = body
  // Often the only difference between two children of the same name: forms and imports enter the parent's phone here.
  const { emergency_contact: emergencyContact } = body
  const recognise = {
    in: pagePath('/api/v1/students', body.institute_id, { q: body.display_name ?? `${firstName} ${surname}`.trim() }),
    like: { firstName, surname, dateOfBirth, admissionNumber, emergencyContact },
    isUnique: Boolean(admissionNumber),
    checkExistingFirst: Boolean(parent.parentPhone),
    before: namesakes,
  }
  return client.post<StudentDto>('/api/v1/students', body, { recognise, ...options })
}

export async function updateStudent(studentId: Uuid, changes: StudentUpdateInput, client = getAdminApiClient()) {
  const path = studentPath(studentId)
  const fields = {
    ...withUsualNumbers(changes),
    firstName: given(changes.firstName, singleSpaced),
    surname: given(changes.surname, singleSpaced),
    displayName: given(changes.displayName, singleSpaced),
    address: given(changes.address, (address) => address?.trim() ?? null),
    dateOfBirth: given(changes.dateOfBirth, (day) => wireDay(day, 'date_of_birth')),
  }
  const body = changedFields(toWire(fields))
  return client.patch<StudentDto>(path, body)
}

/** Moves the student to the institute's recycle bin. */
export async function deleteStudent(studentId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(studentPath(studentId))
}
