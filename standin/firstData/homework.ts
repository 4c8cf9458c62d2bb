/*
 * Creates homework records for one place, spread backwards in time from yesterday. Each record
 * takes its section, subject and teacher from a randomly picked active timetable assignment, so
 * the timetable assignments and subjects must exist first. The task texts rotate in a fixed order,
 * and the age of a record decides its status and dates.
 */
import { addDays, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE, type Place } from './place.ts'
import { Random } from './random.ts'

const TASKS: [kind: string, title: string, description: string | null, instructions: string | null][] = [
  ['homework', 'Questions of the chapter', 'Answer the questions at the end of the chapter.', null],
  ['homework', 'Weekly worksheet', 'Both pages.', 'Write the answers on the sheet itself.'],
  ['assignment', 'Summary in your own words', 'One page about the last lesson.', 'Please write by hand.'],
  ['homework', 'Revision for the test', null, 'Read your notes of the last two weeks again.'],
  ['project', 'Poster for the class wall', 'In groups of three.', 'Bring paper and colours.\nThe school has the glue.'],
]

const EXPIRES_AFTER_DAYS = 90

/**
 * Sixty tasks at Neemgrove and twelve at Peepal Bank, over seven months. Some of Neemgrove's newest are still drafts.
 */
export function addHomework(world: World, place: Place) {
  const { instituteId } = place
  const random = new Random(`${place.key}/homework`)
  const assignments = world.timetableAssignments.where({ instituteId, status: 'active' })
  const count = place === NEEMGROVE ? 60 : 12
  // Sixty tasks lie about 3.4 days apart and twelve about 17, so both sets span roughly the same
  // period.
  const daysBetween = 205 / count
  for (let index = 0; index < count; index++) {
    const { academicYearId, sectionId, subjectId, teacherId } = random.pick(assignments)
    const [kind, title, description, instructions] = TASKS[index % TASKS.length]!
    const daysAgo = 1 + Math.floor(index * daysBetween)
    // Applies to indexes 0, 2, 4 and 6. The oldest of them is 21 days old, so a draft is never old
    // enough to count as expired.
    const isDraft = place === NEEMGROVE && index < 8 && index % 2 === 0
    const isExpired = daysAgo > EXPIRES_AFTER_DAYS
    const createdAt = timeOn(addDays(today(), -daysAgo), '14:50')
    // The due date falls 8 to 14 days after creation. An expired task was last updated 90 days
    // after creation, so one made 93 days ago changed 3 days ago.
    world.homework.add({
      id: place.id(`homework/${index}`),
      instituteId,
      academicYearId,
      sectionId,
      subjectId,
      teacherId,
      title: `${world.subjects.get(subjectId)!.name}: ${title.toLowerCase()}`,
      description,
      instructions,
      kind,
      status: isDraft ? 'draft' : isExpired ? 'expired' : 'published',
      dueDate: addDays(today(), 8 - daysAgo + random.below(7)),
      publishedAt: isDraft ? null : createdAt,
      updatedAt: isExpired ? timeOn(addDays(today(), EXPIRES_AFTER_DAYS - daysAgo)) : createdAt,
      createdAt,
    })
  }
}
