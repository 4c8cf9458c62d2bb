import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import type { MessageRecipient } from '../../data/notifications/messages.ts'
import type { ParentAccount } from '../../data/people/families.ts'
import { recipientOptions } from '../messages/recipientOptions.ts'

const ROLE_ORDER = ['teacher', 'student', 'parent', 'staff']

/** All recipients, sorted by role and name, and labelled as in other lists of people. */
export function listedRecipients(people: readonly MessageRecipient[], parents: readonly ParentAccount[]) {
  const sorted = people.toSorted(
    (one, other) =>
      ROLE_ORDER.indexOf(one.role) - ROLE_ORDER.indexOf(other.role) || one.displayName.localeCompare(other.displayName),
  )
  return recipientOptions(sorted, parents).map((option, index) => ({ ...sorted[index]!, ...option }))
}

export type ListedRecipient = ReturnType<typeof listedRecipients>[number]

const parentsOf = ({ role, linkedParentUserIds = [] }: MessageRecipient) =>
  role === 'student' ? linkedParentUserIds : []

export function linkedParentsText(person: MessageRecipient): string | undefined {
  const { length } = parentsOf(person)
  return length > 0 ? `+ ${counted(length, 'linked parent')}` : undefined
}

/**
 * Returns the selection after a click on a person. Parents are selected and deselected together with their child, but
 * stay selected while another selected child needs them.
 */
export function toggleRecipient(
  ticked: readonly Uuid[],
  person: MessageRecipient,
  people: readonly MessageRecipient[],
): Uuid[] {
  const group = [person.userId, ...parentsOf(person)]
  if (!ticked.includes(person.userId)) return [...new Set([...ticked, ...group])]
  const others = people.filter(({ userId }) => userId !== person.userId && ticked.includes(userId))
  const needed = new Set(others.flatMap(parentsOf))
  return ticked.filter((id) => id !== person.userId && (needed.has(id) || !group.includes(id)))
}
