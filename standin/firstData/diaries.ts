/*
 * Writes class diaries for the teachers of a school, built from their active timetable
 * assignments. The assignments are grouped by teacher and the slots are turned into a set of
 * assignment and weekday, so that each diary lists the lessons held on its day. Teachers, classes,
 * timetable and the active year must be there first. Neemgrove also gets a draft and an empty
 * diary at the end.
 */
import type { DiaryRowDto } from '../../src/data/diary.ts'
import { groupedBy } from '../kit/lists.ts'
import { addDays, timeOn, today, weekday } from '../kit/time.ts'
import type { World } from '../world.ts'
import { yearOf } from './academics.ts'
import { NEEMGROVE, type Place } from './place.ts'
import { Random } from './random.ts'
import { schoolDaysBefore } from './schoolDays.ts'

const WORK = [
  'New chapter begun.',
  'Exercises of the chapter, first half.',
  'Revision for the test.',
  'Reading aloud in turns.\nFour children were not prepared.',
  'Group work; the results will be shown next week.',
  'Homework checked and explained.',
  null,
]

/** Number of Neemgrove's teachers who wrote no diary yesterday. */
const SILENT_YESTERDAY = 6

/** Diaries of fourteen days. Yesterday is always included, even if it was a Sunday, because the home page shows it. */
export function addDiaries(world: World, place: Place) {
  const { instituteId } = place
  const random = new Random(`${place.key}/diary`)
  const { id: academicYearId } = yearOf(world, place, 'active')
  const lessons = groupedBy(world.timetableAssignments.where({ instituteId, status: 'active' }), (a) => a.teacherId)
  const slots = world.timetableSlots.where({ instituteId })
  const periods = new Set(slots.map(({ teacherAssignmentId, dayOfWeek }) => `${teacherAssignmentId}/${dayOfWeek}`))
  const teachers = world.teachers.where({ instituteId })
  const writers = teachers.filter(({ id, status }) => lessons.has(id) && status === 'active')
  // Teachers who cannot write, being inactive or without lessons, already count among the silent
  // ones. With 2 of them, 6 - 2 = 4 writers are skipped. With more than 6 the result is negative
  // and nobody is skipped.
  const silent = place === NEEMGROVE ? SILENT_YESTERDAY - (teachers.length - writers.length) : 0

  function rowsOf(teacherId: string, day: string): DiaryRowDto[] {
    const assignments = lessons.get(teacherId)!
    const held = assignments.filter(({ id }) => periods.has(`${id}/${weekday(day)}`))
    // On a day without lessons, such as a Sunday, the first assignment is used, so that the diary
    // still has a row.
    return (held.length > 0 ? held : assignments.slice(0, 1)).map(({ classId, sectionId }, sortOrder) => ({
      sectionId,
      classLabel: `${world.classes.get(classId)!.name}-${world.sections.get(sectionId)!.name}`,
      description: random.pick(WORK),
      sortOrder,
    }))
  }

  const yesterday = addDays(today(), -1)
  for (const day of [yesterday, ...schoolDaysBefore(world, place, yesterday, 13)])
    for (const [index, { id: teacherId }] of writers.entries()) {
      // Yesterday skips an exact number of writers from the start of the list; on the other days
      // each writer is left out with a chance of 6 %.
      if (day === yesterday ? index < silent : random.chance(0.06)) continue
      world.diaryEntries.add({
        id: place.id(`diary/${day}/${teacherId}`),
        instituteId,
        academicYearId,
        teacherId,
        diaryDate: day,
        scope: 'class-wise',
        submittedAt: timeOn(day, '15:30'),
        rows: rowsOf(teacherId, day),
      })
    }
  if (place !== NEEMGROVE) return
  // Needs at least two diaries from yesterday. The first is copied under a new id as today's
  // unsent draft. The second is added again under its own id, this time without rows.
  const [first, second] = world.diaryEntries.where({ instituteId, diaryDate: yesterday })
  world.diaryEntries.add({ ...first!, id: place.id('diary/draft'), diaryDate: today(), submittedAt: null })
  world.diaryEntries.add({ ...second!, rows: [] })
}
