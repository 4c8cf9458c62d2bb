import { getApiRolePermission } from '../../core/access/permissions.ts'
import type { ApiClient } from '../../core/api/client.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isSamePhone } from '../../core/format/phone.ts'
import { singleSpaced } from '../../core/format/searchText.ts'
import { listEnrollments } from '../../data/academics/enrollments.ts'
import { getParent, listAllParents } from '../../data/people/parents.ts'
import { getStudentGuardians, type StudentDto } from '../../data/people/students.ts'
import { type EnrollmentCreateInput, updateEnrollment } from '../enrollmentWrites.ts'
import { createParent, createParentLink, deleteParentLink, updateParent } from '../parentWrites.ts'

/** What the form says about the student's parent and class. */
interface Wanted {
  instituteId: Uuid
  guardian: { name: string; phone: string }
  seat: Pick<EnrollmentCreateInput, 'academicYearId' | 'classId' | 'sectionId' | 'rollNo'>
}

/**
 * Sends what was changed in the form to a student whom an earlier attempt has created. `changes` are fields of the
 * body. The service takes the parent's name and phone only with a new student, so they are corrected separately. So is
 * the enrollment, if the attempt has got that far.
 */
export async function correctNewStudent(
  studentId: Uuid,
  changes: Record<string, unknown>,
  wanted: Wanted,
  client: ApiClient,
): Promise<Partial<StudentDto>> {
  const { parent_name, parent_phone, ...fields } = changes
  const student = Object.keys(fields).length > 0 && (await client.patch(`/api/v1/students/${studentId}`, fields))
  if (parent_name ?? parent_phone) await correctGuardian(studentId, wanted, client)
  const isMoved = 'class_label' in changes || 'section_label' in changes
  if (isMoved || 'roll_no' in changes) await correctSeat(studentId, isMoved, wanted, client)
  return { ...(student as Partial<StudentDto>) }
}

async function correctSeat(studentId: Uuid, isMoved: boolean, { instituteId, seat }: Wanted, client: ApiClient) {
  const { academicYearId, ...changes } = seat
  const [current] = await listEnrollments({ instituteId, academicYearId, studentId, status: 'active' }, client)
  // If a colleague has enrolled the student in another section, the number was not meant for that one.
  if (current && (isMoved || current.sectionId === seat.sectionId)) await updateEnrollment(current.id, changes, client)
}

async function correctGuardian(studentId: Uuid, { instituteId, guardian }: Wanted, client: ApiClient) {
  const { name, phone } = guardian
  const [linked] = await getStudentGuardians(studentId, client)
  if (linked && linked.parentName === singleSpaced(name) && isSamePhone(linked.phone, phone)) return
  const known = (await listAllParents({ instituteId, q: phone }, client)).find((parent) =>
    isSamePhone(parent.phone, phone),
  )
  const isRight = linked && known?.id === linked.parentId
  // A parent who has other children too was there before, and is another family's if the phone number was wrong.
  const isNew = linked && (await getParent(linked.parentId, client)).links.length === 1
  if (isRight && !isNew) return
  if (linked && getApiRolePermission('/parents') !== 'full')
    throw new Error(
      `The student is saved with ${linked.parentName}, ${linked.phone} as parent, which your role may not change. Enter this parent again to continue. A colleague with full access to Parents can correct it later.`,
    )
  if (isNew && (isRight || !known)) return updateParent(linked.parentId, { name, phone }, client)

  const link = { studentId, relationship: 'guardian', isPrimary: true } as const
  if (known) await createParentLink(known.id, { ...link, isEmergencyContact: false, status: 'active' }, client)
  else await createParent({ instituteId, name, phone, initialLinks: [link] }, client)
  if (linked) await deleteParentLink(linked.parentId, linked.linkId, client)
}
