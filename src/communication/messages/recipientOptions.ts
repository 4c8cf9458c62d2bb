import type { Uuid } from '../../core/api/wireTypes.ts'
import { wordLabel } from '../../core/format/words.ts'
import { shortClassSectionLabel } from '../../data/classes/classSectionLabel.ts'
import type { MessageRecipient } from '../../data/notifications/messages.ts'
import type { ParentAccount } from '../../data/people/families.ts'
import type { SearchOption } from '../../shell/kit/fields/searchOptions.ts'

const classOf = ({ classLabel, sectionLabel }: MessageRecipient) =>
  shortClassSectionLabel(classLabel ?? '', sectionLabel ?? '')

/**
 * Returns options with labels such as "Ritu Kulkarni · Parent · Ajay Kulkarni, Class 10-B". The children tell parents
 * with the same name apart. `parents` adds children without an account, who are not among the recipients.
 */
export function recipientOptions(
  people: readonly MessageRecipient[],
  parents: readonly ParentAccount[] = [],
): SearchOption[] {
  const children = new Map<Uuid, string[]>()
  for (const student of people) {
    const child = [student.displayName, classOf(student)].filter(Boolean).join(', ')
    for (const parentId of student.linkedParentUserIds ?? [])
      children.set(parentId, [...(children.get(parentId) ?? []), child])
  }
  for (const parent of parents) children.set(parent.userId, parent.children)
  return people.map((person) => {
    const { userId, displayName, role } = person
    const place = role === 'student' ? classOf(person) : children.get(userId)?.join('; ')
    const label = [displayName, wordLabel(role), place].filter(Boolean).join(' · ')
    return { value: userId, label, text: label }
  })
}
