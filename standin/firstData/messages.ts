/*
 * Creates four message threads around class 10 B. Parents are found through the active enrollments
 * and parent links of the section, the teacher through its class teacher, and the two office users
 * through ids derived from their account keys. The inner `add` stores the messages of a thread
 * first, since the thread takes its latest time from the last of them. Sections, families and
 * teachers must exist beforehand.
 */
import type { MessageThread } from '../../src/data/notifications/messages.ts'
import { idFor } from '../kit/ids.ts'
import { addDays, earlier, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { sectionNamed } from './academics.ts'
import { NEEMGROVE as place } from './place.ts'

/**
 * `sender` is a user id and `daysAgo` counts back from today.
 */
type Line = [sender: string, daysAgo: number, clock: string, body: string]

/** Conversations of the office with families, and one between a teacher and a parent. */
export function addMessages(world: World) {
  const { instituteId } = place
  const [vidya, arjun] = [idFor('account/vidya.hegde'), idFor('account/arjun.menon')]
  const seats = world.enrollments.where({ sectionId: sectionNamed(world, place, 'CLASS-10-B').id, status: 'active' })
  // Children whose first active link leads to no parent with an account are left out, because a
  // thread needs a user id to write to.
  const families = seats.flatMap(({ studentId }) => {
    const [link] = world.parentLinks.where({ studentId, status: 'active' })
    const parent = world.parents.get(link?.parentId)
    return parent?.userProfileId ? [{ parent: parent.userProfileId, child: world.students.get(studentId)! }] : []
  })
  // The cast only satisfies the type checker. At least three families must have been found.
  const [bus, sums, camp] = families as [(typeof families)[0], (typeof families)[0], (typeof families)[0]]
  const { classTeacherId } = sectionNamed(world, place, 'CLASS-10-B')
  const teacher = world.teachers.get(classTeacherId)!.userProfileId!

  const add = (
    key: string,
    thread: Pick<MessageThread, 'createdByUserId' | 'subject'> & Partial<MessageThread>,
    lines: Line[],
    unread = 0,
  ) => {
    const threadId = place.id(`thread/${key}`)
    const sent = lines.map(([sender, daysAgo, clock, body], index) => {
      const sentAt = earlier(timeOn(addDays(today(), -daysAgo), clock))
      const isRead = index < lines.length - unread
      // The reader is the other side of the thread. A group has no counterpart, so a message from
      // its creator gets no read mark.
      const reader = sender === thread.createdByUserId ? thread.counterpartUserId : thread.createdByUserId
      const readAt: Record<string, string> = isRead && reader ? { [reader]: sentAt } : {}
      const message = { id: place.id(`message/${key}/${index}`), instituteId, threadId, body, senderUserId: sender }
      return world.threadMessages.add({ ...message, sentAt, readAt })
    })
    // `thread` comes last so that it can replace the defaults, such as the kind and the status.
    world.messageThreads.add({
      id: threadId,
      instituteId,
      threadKind: 'direct',
      status: 'open',
      counterpartUserId: null,
      groupClassLabel: null,
      groupSectionLabel: null,
      lastMessageAt: sent.at(-1)!.sentAt,
      ...thread,
    })
  }

  // The two unread messages are both from the parent, so they are waiting for the office.
  add(
    'bus',
    { createdByUserId: bus.parent, counterpartUserId: vidya, subject: 'The school bus in the morning' },
    [
      [
        bus.parent,
        14,
        '18:10',
        `Good evening. The bus has been late three times this week, and ${bus.child.firstName} missed the first lesson.`,
      ],
      [vidya, 13, '09:05', 'Thank you for telling me. I will talk to the driver today.'],
      [bus.parent, 13, '17:40', 'It was on time today. Thank you.'],
      [bus.parent, 0, '07:35', 'It has stopped again near the water tower.\nShould we come and fetch the children?'],
    ],
    2,
  )
  add('sums', { createdByUserId: teacher, counterpartUserId: sums.parent, subject: null }, [
    [
      teacher,
      4,
      '15:20',
      `${sums.child.firstName} did very well in the last test. I suggest the extra lessons on Saturday.`,
    ],
    [sums.parent, 4, '20:02', 'We are glad to hear that. Saturday suits us.'],
  ])
  add(
    'notebooks',
    {
      threadKind: 'group',
      createdByUserId: arjun,
      subject: 'Practical notebooks',
      groupClassLabel: 'Class 10',
      groupSectionLabel: 'B',
    },
    [[arjun, 2, '11:30', 'Please bring the signed practical notebooks by the end of the week.']],
  )
  // A closed thread in which both messages have been read.
  add('camp', { createdByUserId: vidya, counterpartUserId: camp.parent, subject: 'Science camp', status: 'closed' }, [
    [vidya, 41, '10:15', `${camp.child.firstName} has a place in the science camp. Do you agree?`],
    [camp.parent, 41, '13:48', 'Yes, with pleasure.'],
  ])
}
