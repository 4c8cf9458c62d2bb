import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import type { MessageRecipient } from '../../data/messages.ts'

/** In the order in which the list shows them. */
const ROLE_LABELS = { teacher: 'Teacher', student: 'Student', parent: 'Parent', staff: 'Staff' }
const ROLE_ORDER = Object.keys(ROLE_LABELS)

const recipientRoleLabel = ({ role }: MessageRecipient) => ROLE_LABELS[role]

const recipientClassSection = ({ classLabel, sectionLabel }: MessageRecipient) =>
  [classLabel, sectionLabel].flatMap((label) => label?.trim() || []).join('-')

export function recipientOptionLabel(person: MessageRecipient): string {
  const place = person.role === 'student' && recipientClassSection(person)
  return [person.displayName.trim() || 'Unnamed', recipientRoleLabel(person), place].filter(Boolean).join(' · ')
}

export function linkedParentsText({ role, linkedParentUserIds = [] }: MessageRecipient): string | undefined {
  const count = linkedParentUserIds.length
  return role === 'student' && count > 0 ? `+ ${counted(count, 'linked parent')}` : undefined
}

export const sortRecipients = (people: readonly MessageRecipient[]): MessageRecipient[] =>
  people.toSorted(
    (one, other) =>
      ROLE_ORDER.indexOf(one.role) - ROLE_ORDER.indexOf(other.role) || one.displayName.localeCompare(other.displayName),
  )

export function findRecipients(people: MessageRecipient[], text: string): MessageRecipient[] {
  const searched = text.trim().toLowerCase()
  if (!searched) return people
  return people.filter((person) =>
    [person.displayName, recipientRoleLabel(person), recipientClassSection(person)]
      .join(' ')
      .toLowerCase()
      .includes(searched),
  )
}

const parentsOf = ({ role, linkedParentUserIds = [] }: MessageRecipient) =>
  role === 'student' ? linkedParentUserIds : []

/** A student's parents come and go with the student, unless a ticked brother or sister still needs them. */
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
