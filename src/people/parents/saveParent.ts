import { formatApiErrorMessage, isQueuedOffline } from '../../core/api/error.ts'
import { sendEach, sendFirst } from '../../core/api/sendEach.ts'
import { isSamePhone } from '../../core/format/phone.ts'
import type { LabelledParent } from '../../data/people/parents.ts'
import { getStudent } from '../../data/people/students.ts'
import { type ParentUpdateInput, updateParent } from '../parentWrites.ts'
import { updateStudent } from '../studentWrites.ts'

/** Saves the parent. A new phone number also becomes the emergency contact of the children who have the old one. */
export async function saveParent(parent: LabelledParent, changes: ParentUpdateInput) {
  const { phone } = changes
  const saved = updateParent(parent.id, changes)
  if (!phone) return saved

  async function reachByNewNumber(studentId: string) {
    // Skip a child whose contact a colleague has changed meanwhile. Offline, assume that it is unchanged.
    const student = await getStudent(studentId).catch(() => null)
    if (student && !isSamePhone(student.emergencyContact, parent.phone)) return
    await updateStudent(studentId, { emergencyContact: phone })
  }
  await sendFirst(saved)
  await sendEach('children', parent.emergencyContactOf, reachByNewNumber).catch((error: unknown) => {
    if (isQueuedOffline(error)) throw error
    const why = formatApiErrorMessage(error, 'the server refused it')
    throw new Error(
      `The number is saved, but the children’s emergency contact could not be updated. Save again. (${why})`,
    )
  })
  return saved
}
