/*
 * Adds complaints with ages from a few hours to about half a year. The texts, ages and statuses
 * are fixed, while a generator seeded with the key of the place picks who complained. The position
 * in the chosen list decides whether a teacher or a family wrote and where the complaint goes, so
 * reordering the list changes more than the ids. Parents, their active links and teachers must
 * already be in the world.
 */
import type { ComplaintDto, ComplaintStatus } from '../../src/data/complaints.ts'
import { DAY_MS } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE, type Place } from './place.ts'
import { Random } from './random.ts'

type Words = Pick<ComplaintDto, 'title' | 'body' | 'category' | 'priority'>
/**
 * Takes the short values first and the long text last, which keeps an entry of the list below on
 * one line in most cases.
 */
const words = (priority: Words['priority'], category: string, title: string, body: string): Words => ({
  title,
  body,
  category,
  priority,
})

/** Age in days, status and text. */
const COMPLAINTS: [number, ComplaintStatus, Words][] = [
  [1.5, 'pending', words('high', 'facilities', 'Drinking water', 'There is no drinking water on the second floor.')],
  [4, 'review', words('high', 'transport', 'Bus passes the stop', 'The bus has not stopped at Market Lane twice.')],
  [0.2, 'draft', words('low', 'general', 'Noise in the library', 'Groups work next to the reading corner.')],
  [2, 'pending', words('medium', 'academics', 'Too much homework', 'Four subjects have given work for one evening.')],
  [3, 'pending', words('low', 'general', '=Fee receipt', 'The receipt shows the name of another child.')],
  [6, 'forwarded', words('medium', 'academics', 'Books are missing', 'Three children share one book in science.')],
  [9, 'review', words('low', 'facilities', 'Broken bench', 'A bench in the third row has a loose nail.')],
  [13, 'resolved', words('high', 'safety', 'Gate stays open', 'The side gate was open during the lessons.')],
  [20, 'resolved', words('medium', 'transport', 'Late bus', 'The afternoon bus came 40 minutes late all week.')],
  [27, 'rejected', words('low', 'general', 'Colour of the shoes', 'Brown shoes should be allowed.')],
  [35, 'closed', words('medium', 'facilities', 'Dark staircase', 'The light on the back stairs does not work.')],
  [
    44,
    'forwarded',
    words('medium', 'academics', 'Seat in the last row', 'My daughter cannot read the board from there.'),
  ],
  [52, 'closed', words('low', 'general', 'Lost jacket', 'Nobody at the office has seen a blue jacket.')],
  [63, 'resolved', words('medium', 'canteen', 'Cold lunch', 'The food was cold on three days of this week.')],
  [78, 'archived', words('low', 'general', 'School song', 'The loudspeaker is too loud for the small ones.')],
  [90, 'closed', words('high', 'safety', 'Traffic at the gate', 'Cars park where the children cross the road.')],
  [110, 'rejected', words('medium', 'fees', 'Late fee', 'The late fee should not count in the holidays.')],
  [135, 'archived', words('medium', 'facilities', 'Wet classroom', 'Rain comes in at the windows of the corner room.')],
  [160, 'closed', words('low', 'academics', 'Sports on Fridays', 'The lesson was cancelled three times in a row.')],
  [190, 'resolved', words('low', 'general', 'Wrong birthday', 'The date of birth in the report card is wrong.')],
]

/**
 * Statuses that are not listed here, such as `forwarded` or `archived`, get a null note from the
 * fallback in `addComplaints`.
 */
const ANSWERS: Partial<Record<ComplaintStatus, string>> = {
  resolved: 'Thank you for telling us. This has been put right.',
  closed: 'We have spoken about it with the family.',
  rejected: 'The rules of the school do not allow this.',
}

/** Adds the complaints of an institute. Peepal Bank gets no open ones. */
export function addComplaints(world: World, place: Place) {
  const { instituteId } = place
  const random = new Random(`${place.key}/complaint`)
  const links = world.parentLinks.where({ instituteId, status: 'active' })
  const teachers = world.teachers.where({ instituteId })
  const isDone = (status: ComplaintStatus) => status === 'closed' || status === 'resolved'
  // Eight entries of the list are closed or resolved, and the last three of them are taken: those
  // of 90, 160 and 190 days ago. Their indexes start again at 0, so in the smaller school no
  // complaint reaches the index for a teacher or for `class_teacher`.
  const chosen = place === NEEMGROVE ? COMPLAINTS : COMPLAINTS.filter(([, status]) => isDone(status)).slice(-3)
  for (const [index, [daysAgo, status, complaint]] of chosen.entries()) {
    // Every sixth complaint comes from a teacher: in the full list these are the indexes 5, 11 and
    // 17. The value is null for the others, and the fields below use that to tell the two cases
    // apart.
    const teacher = index % 6 === 5 ? random.pick(teachers) : null
    // A link is drawn even when a teacher complains; the student and parent are then not used.
    // Skipping the draw would shift the random sequence and give later complaints other families.
    const { studentId, parentId } = random.pick(links)
    // The student and the teacher exclude each other: one of the two ids is null. The requesting
    // user is the teacher's profile or else the parent's, and stays null if neither has one. Ages
    // may be fractions, so 0.2 days becomes 4.8 hours before now.
    world.complaints.add({
      id: place.id(`complaint/${index}`),
      instituteId,
      ...complaint,
      destination: index % 4 === 3 ? 'class_teacher' : 'principal_admin',
      status,
      studentId: teacher ? null : studentId,
      teacherId: teacher?.id ?? null,
      requestedByUserId: teacher?.userProfileId ?? world.parents.get(parentId)?.userProfileId ?? null,
      responseNote: ANSWERS[status] ?? null,
      createdAt: new Date(Date.now() - daysAgo * DAY_MS).toISOString(),
    })
  }
}
