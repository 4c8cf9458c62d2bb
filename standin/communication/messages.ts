/*
 * Keeps conversations as threads with separately stored messages. A direct or group thread is
 * created by `open`, and both its first message and later replies go through `post`, which also
 * moves the thread's `lastMessageAt` forward for the thread list. Read times are stored per
 * account, and `asSeenBy` reduces them to the single `readAt` that one user sees. Possible
 * partners are gathered by `recipientsOf` from teachers, parents, students and staff.
 */
import type { MessageRecipient, MessageThread, ThreadMessage } from '../../src/data/notifications/messages.ts'
import { sectionWritten } from '../academics/sections.ts'
import type { Api, Call } from '../kit/api.ts'
import { flag, id, idOf, nullable, oneOf, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { groupedBy, newestFirst, sortedBy } from '../kit/lists.ts'
import { conflict, invalid, notFound } from '../kit/refusal.ts'
import { now } from '../kit/time.ts'
import type { World } from '../world.ts'
import { accountsOf, familiesOf } from './notify.ts'

/**
 * The stored form of a message. It replaces the single `readAt` of the shown type with a map, so
 * it must pass through `asSeenBy` before it is returned to a client.
 */
export interface Message extends Omit<ThreadMessage, 'readAt'> {
  instituteId: string
  threadId: string
  /** When each account read the message. */
  readAt: Record<string, string>
}

/**
 * Converts a message for one user. `readAt` is the time when the user read the message or, for the user's own messages,
 * when somebody else first read it.
 */
function asSeenBy(userId: string, { id: messageId, body, senderUserId, sentAt, readAt }: Message): ThreadMessage {
  // Sorted, the earliest time comes first; with no reader yet, the default gives null. The sender
  // never appears in the map, because the read route skips their own messages, so all these times
  // belong to others.
  const [others = null] = Object.values(readAt).sort()
  // If A sent the message and `readAt` holds B at 10:05 and C at 10:02, A sees 10:02, B sees
  // 10:05, and D, who has not read it, sees null.
  return {
    id: messageId,
    body,
    senderUserId,
    sentAt,
    readAt: senderUserId === userId ? others : (readAt[userId] ?? null),
  }
}

/**
 * Does not look at the thread's status; the reply route checks that before calling.
 */
function post({ world, caller }: Call, { id: threadId, instituteId }: MessageThread, body: string): Message {
  const message = { id: newId(), instituteId, threadId, body, senderUserId: caller.id, sentAt: now(), readAt: {} }
  // Uses the message's own `sentAt` instead of a second call to `now()`, so that thread and
  // message agree exactly.
  world.messageThreads.change(threadId, { lastMessageAt: message.sentAt })
  return world.threadMessages.save(message)
}

/**
 * Kind and subject must be given; any other thread field is optional and replaces the default that
 * `open` sets.
 */
type Party = Pick<MessageThread, 'threadKind' | 'subject'> & Partial<MessageThread>

/**
 * Each call creates a new thread, even if the same two people already have one. `party` is spread
 * last so that its counterpart or group labels override the nulls above it.
 */
function open(call: Call, instituteId: string, party: Party, firstMessage: string | null): MessageThread {
  const thread = call.world.messageThreads.save({
    id: newId(),
    instituteId,
    status: 'open',
    createdByUserId: call.caller.id,
    counterpartUserId: null,
    groupClassLabel: null,
    groupSectionLabel: null,
    lastMessageAt: null,
    ...party,
  })
  if (firstMessage) post(call, thread, firstMessage)
  // Read again, because `post` has changed `lastMessageAt` since the thread was saved.
  return call.world.messageThreads.get(thread.id)!
}

/** Everybody with an account, listed once under the first matching role. */
function recipientsOf(world: World, instituteId: string): MessageRecipient[] {
  const here = { instituteId }
  // Links are grouped by student once, so the parents of each student below are found without
  // another search through the links.
  const parentsOf = groupedBy(world.parentLinks.where({ ...here, status: 'active' }), ({ studentId }) => studentId)
  // The order of these lists decides the role: a teacher who is also a parent is listed as a
  // teacher, and `staff` remains for members found in none of the earlier lists.
  const people: (Omit<MessageRecipient, 'userId'> & { userId: string | null })[] = [
    ...world.teachers
      .where(here)
      .map(({ userProfileId: userId, displayName }) => ({ userId, displayName, role: 'teacher' as const })),
    ...world.parents
      .where(here)
      .map(({ userProfileId: userId, name: displayName }) => ({ userId, displayName, role: 'parent' as const })),
    ...world.students.where(here).map(({ id: studentId, userProfileId: userId, displayName, ...student }) => ({
      userId,
      displayName,
      role: 'student' as const,
      classLabel: student.classLabel,
      sectionLabel: student.sectionLabel,
      linkedParentUserIds: (parentsOf.get(studentId) ?? []).flatMap(
        ({ parentId }) => world.parents.get(parentId)?.userProfileId ?? [],
      ),
    })),
    ...world.memberships.where({ ...here, status: 'active' }).map(({ userId }) => ({
      userId,
      displayName: world.accounts.get(userId)!.displayName,
      role: 'staff' as const,
    })),
  ]
  // The first entry of an account wins, and people without an account are left out since nobody
  // could receive a message for them.
  const byAccount = new Map<string, MessageRecipient>()
  for (const person of people)
    if (person.userId && !byAccount.has(person.userId))
      byAccount.set(person.userId, { ...person, userId: person.userId })
  return [...byAccount.values()]
}

/**
 * Leaving the field out and sending null both give null, so subject and first message are optional
 * when a thread is created.
 */
const note = orElse(nullable(text({ min: 0 })), null)

export function messages(api: Api) {
  api.get('/messages/threads', (call) => {
    const threads = call.records(call.world.messageThreads)
    return newestFirst(threads, ({ lastMessageAt }) => lastMessageAt ?? '')
  })

  api.get('/messages/recipients', (call) => {
    const { world, caller } = call
    const instituteId = call.institute()
    const student = world.students.get(call.query('student_id'))
    // When no student is found, `family` stays undefined and the filter below lets everybody
    // through. Otherwise the list shrinks to the accounts of that student and the linked parents.
    const family = student && familiesOf(world, student.id)
    const people = recipientsOf(world, instituteId)
      .filter(({ userId }) => userId !== caller.id)
      .filter(({ userId }) => !family || family.has(userId))
    return sortedBy(people, ({ displayName }) => [displayName])
  })

  api.post('/messages/threads/group', (call) => {
    const instituteId = call.bodyInstitute()
    const { classLabel, sectionLabel, subject, body } = call.body({
      classLabel: text({ max: 100 }),
      sectionLabel: text({ max: 50 }),
      subject: note,
      body: note,
    })
    const section = sectionWritten(call.world, instituteId, classLabel, sectionLabel)
    if (!section) throw notFound('This section')
    // The labels come from the class and section that were found, not from the request, so the
    // thread carries the names as they are stored.
    const labels = {
      groupClassLabel: call.world.classes.get(section.classId)!.name,
      groupSectionLabel: section.name,
    }
    return open(call, instituteId, { threadKind: 'group', subject, ...labels }, body)
  })

  api.post('/messages/threads', (call) => {
    const instituteId = call.bodyInstitute()
    const { counterpartUserId, subject, body } = call.body(
      { counterpartUserId: id, studentId: nullable(idOf('students')), subject: note, body: note },
      instituteId,
    )
    // `everyone` draws on the same four sources as `recipientsOf`, so the people offered by the
    // recipients route are accepted here.
    if (!accountsOf(call.world, instituteId, 'everyone').has(counterpartUserId))
      throw invalid({ counterpart_user_id: 'names nobody of this institute' })
    return open(call, instituteId, { threadKind: 'direct', subject, counterpartUserId }, body)
  })

  api.patch('/messages/threads/:id', (call) => {
    const change = call.change({ subject: nullable(text({ min: 0 })), status: oneOf('open', 'closed', 'archived') })
    // The status can also be set back to `open`, after which replies are accepted again.
    return call.world.messageThreads.change(call.record(call.world.messageThreads).id, change)
  })

  api.get('/messages/threads/:id/messages', (call) => {
    const { id: threadId } = call.record(call.world.messageThreads)
    return call.world.threadMessages.where({ threadId }).map((message) => asSeenBy(call.caller.id, message))
  })

  api.post('/messages/threads/:id/messages', (call) => {
    const thread = call.record(call.world.messageThreads)
    const { body } = call.body({ body: text() })
    // Both `closed` and `archived` refuse a reply. The check precedes `post`, so a refused message
    // leaves no trace in the thread.
    if (thread.status !== 'open') throw conflict('This conversation is closed.')
    return asSeenBy(call.caller.id, post(call, thread, body))
  })

  api.patch('/messages/messages/:id', (call) => {
    const { id: messageId, readAt, senderUserId } = call.record(call.world.threadMessages)
    const { read } = call.change({ read: flag })
    const { id: userId } = call.caller
    // Only the first reading by somebody other than the sender is recorded; later ones and `read:
    // false` change nothing. The spread keeps the times of the other readers, which a plain new
    // map would lose.
    if (read && senderUserId !== userId && !readAt[userId])
      call.world.threadMessages.change(messageId, { readAt: { ...readAt, [userId]: now() } })
  })
}
