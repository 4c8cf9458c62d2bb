/*
 * Works out which accounts a message is meant for and puts it into their inboxes. `accountsOf`
 * selects by role, `familiesOf` by student, and `audienceOf` chooses between them for an
 * announcement or event. The resulting ids go to `notify`, which stores the content once and a
 * delivery per recipient, unless its dedupe key is already known.
 */
import type { AnnouncementDto } from '../../src/data/notifications/announcements.ts'
import type { NotificationInboxRow } from '../../src/data/notifications/notifications.ts'
import { newId } from '../kit/ids.ts'
import { now } from '../kit/time.ts'
import type { World } from '../world.ts'

/**
 * `Required` makes the optional fields of the inbox type mandatory, which is why `notify` fills
 * the ones a caller leaves out with null.
 */
export type Notification = Required<NotificationInboxRow['notification']> & {
  id: string
  instituteId: string
  dedupeKey: string | null
}

/** One notification in one person's inbox. */
export interface Delivery {
  id: string
  instituteId: string
  notificationId: string
  userId: string
  createdAt: string
  /**
   * Null means unread; marking as unread sets it back to null.
   */
  readAt: string | null
  starred: boolean
}

type Audience = 'everyone' | 'students' | 'parents' | 'teachers'

export function accountsOf(world: World, instituteId: string, audience: Audience): Set<string> {
  const here = { instituteId }
  // Functions rather than results, so that only the chosen groups are looked up.
  const groups = {
    students: () => world.students.where(here),
    parents: () => world.parents.where(here),
    teachers: () => world.teachers.where(here),
  }
  const chosen = audience === 'everyone' ? (['students', 'parents', 'teachers'] as const) : [audience]
  const accounts = chosen.flatMap((group) => groups[group]().map(({ userProfileId }) => userProfileId))
  // Active memberships are added only for `everyone`, which is how staff outside the three groups
  // are reached.
  const members = audience === 'everyone' ? world.memberships.where({ ...here, status: 'active' }) : []
  // Somebody who is both teacher and parent has one account and appears once. People without an
  // account have a null id and drop out.
  return new Set([...accounts, ...members.map(({ userId }) => userId)].filter((id) => id !== null))
}

/** Says for whom an announcement or event is meant. */
type Meant = Pick<AnnouncementDto, 'instituteId' | 'audienceScope' | 'classId' | 'sectionId'>

/** The accounts of students and of their parents. */
export function familiesOf(world: World, ...studentIds: string[]): Set<string> {
  const ids = new Set(studentIds)
  const links = world.parentLinks.where({ status: 'active' }).filter(({ studentId }) => ids.has(studentId))
  const people = [
    ...studentIds.map((id) => world.students.get(id)),
    ...links.map(({ parentId }) => world.parents.get(parentId)),
  ]
  // The empty array makes `flatMap` skip both missing records and people without an account.
  return new Set(people.flatMap((person) => person?.userProfileId ?? []))
}

/** The accounts for which an announcement or event is meant. For a class, these are its students and their parents. */
export function audienceOf(world: World, { instituteId, audienceScope, classId, sectionId }: Meant): Set<string> {
  if (audienceScope !== 'classes')
    return accountsOf(world, instituteId, audienceScope === 'all' ? 'everyone' : audienceScope)
  // A section takes precedence over a class, and with neither set every active enrolment of the
  // institute matches. Given class 7 and its section B, only the students of B are chosen, not all
  // of class 7.
  const seats = world.enrollments
    .where({ instituteId, status: 'active' })
    .filter((seat) => (sectionId ? seat.sectionId === sectionId : !classId || seat.classId === classId))
  return familiesOf(world, ...seats.map(({ studentId }) => studentId))
}

type NewNotification = Pick<Notification, 'instituteId' | 'title' | 'body' | 'category' | 'priority'> &
  Partial<Notification>

/** Puts a notification into each recipient's inbox. Repeating a dedupe key delivers nothing new. */
export function notify(world: World, message: NewNotification, recipients: Iterable<string>): Delivery[] {
  const { instituteId, dedupeKey = null } = message
  // Keys are compared within one institute, so two institutes may use the same key independently.
  const [known] = dedupeKey ? world.notifications.where({ instituteId, dedupeKey }) : []
  // The new recipients are ignored here: if the first call reached A and B and a repeat names A, B
  // and C, C still gets nothing.
  if (known) return world.deliveries.where({ notificationId: known.id })
  const empty = { dueAt: null, deepLink: null, templateId: null, payload: null }
  // `message` is spread last so that the caller's values replace the nulls and may even set the id
  // or creation time.
  const notification = world.notifications.save({ id: newId(), createdAt: now(), ...empty, dedupeKey, ...message })
  const { id: notificationId, createdAt } = notification
  const delivery = { instituteId, notificationId, createdAt, readAt: null, starred: false }
  // Creates one delivery per item without looking for repeats, so callers pass a set.
  return Array.from(recipients, (userId) => world.deliveries.save({ id: newId(), userId, ...delivery }))
}
