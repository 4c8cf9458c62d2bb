import { getApiRolePermission } from '../../core/access/permissions.ts'
import { formatApiErrorMessage, isQueuedOffline } from '../../core/api/error.ts'
import { sendEach, sendFirst } from '../../core/api/sendEach.ts'
import { isSamePhone } from '../../core/format/phone.ts'
import type { LabelledParent } from '../../data/people/parents.ts'
import { getStudent } from '../../data/people/students.ts'
import { type ParentUpdateInput, updateParent } from '../parentWrites.ts'
import { updateStudent } from '../studentWrites.ts'

const SAVED = 'Parent updated'
const SAVED_WITHOUT_CHILDREN = `${SAVED}. The children’s emergency contact is still the old number. A colleague with full access to Students can correct it.`

/**
 * Saves the parent. A new phone number also becomes the emergency contact of the children who have the old one, if the
 * user may change students. Returns the success message.
 */
export async function saveParent(parent: LabelledParent, changes: ParentUpdateInput): Promise<string> {
  const { phone } = changes
  const saved = updateParent(parent.id, changes)
  const children = phone ? parent.emergencyContactOf : []
  const mayChangeStudents = getApiRolePermission('/students') === 'full'
  if (children.length === 0 || !mayChangeStudents) {
    await saved
    return children.length === 0 ? SAVED : SAVED_WITHOUT_CHILDREN
  }

  async function reachByNewNumber(studentId: string) {
    // Skip a child whose contact a colleague has changed meanwhile. Offline, assume that it is unchanged.
    const student = await getStudent(studentId).catch(() => null)
    if (student && !isSamePhone(student.emergencyContact, parent.phone)) return
    await updateStudent(studentId, { emergencyContact: phone })
  }
  await sendFirst(saved)
  await sendEach('children', children, reachByNewNumber).catch((error: unknown) => {
    if (isQueuedOffline(error)) throw error
    const why = formatApiErrorMessage(error, 'the server refused it')
    throw new Error(
      `The number is saved, but the children’s emergency contact could not be updated. Save again. (${why})`,
    )
  })
  await saved
  return SAVED
}
