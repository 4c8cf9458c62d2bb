import type { ApiClient } from '../../core/api/client.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isSamePhone } from '../../core/format/phone.ts'
import { getParent, listAllParents } from '../../data/people/parents.ts'
import { getStudentGuardians, type StudentDto } from '../../data/people/students.ts'
import { createParent, createParentLink, deleteParentLink, updateParent } from '../parentWrites.ts'

interface Guardian {
  instituteId: Uuid
  name: string
  phone: string
}

/**
 * Sends what was changed in the form to a student whom an earlier attempt has created. `changes` are fields of the
 * body. The service takes the parent's name and phone only with a new student, so they are corrected separately.
 */
export async function correctNewStudent(
  studentId: Uuid,
  changes: Record<string, unknown>,
  guardian: Guardian,
  client: ApiClient,
): Promise<Partial<StudentDto>> {
  const { parent_name, parent_phone, ...fields } = changes
  const student = Object.keys(fields).length > 0 && (await client.patch(`/api/v1/students/${studentId}`, fields))
  if (parent_name ?? parent_phone) await correctGuardian(studentId, guardian, client)
  return { ...(student as Partial<StudentDto>) }
}

async function correctGuardian(studentId: Uuid, { instituteId, name, phone }: Guardian, client: ApiClient) {
  const [linked] = await getStudentGuardians(studentId, client)
  const known = (await listAllParents({ instituteId, q: phone }, client)).find((parent) =>
    isSamePhone(parent.phone, phone),
  )
  const isRight = linked && known?.id === linked.parentId
  // A parent who has other children too was there before, and is another family's if the phone number was wrong.
  const isNew = linked && (await getParent(linked.parentId, client)).links.length === 1
  if (isNew && (isRight || !known)) return updateParent(linked.parentId, { name, phone }, client)
  if (isRight) return

  const link = { studentId, relationship: 'guardian', isPrimary: true } as const
  if (known) await createParentLink(known.id, { ...link, isEmergencyContact: false, status: 'active' }, client)
  else await createParent({ instituteId, name, phone, initialLinks: [link] }, client)
  if (linked) await deleteParentLink(linked.parentId, linked.linkId, client)
}
