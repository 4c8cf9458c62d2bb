/*
 * Writes the marks sheets of three exams. `sheetWriter` finds the timetable assignments that an
 * exam covers and returns them with a `write` function; `addMarks` then chooses a status for each
 * sheet. Exams, classes, enrollments and timetable assignments must exist first. One random
 * generator serves the whole run, so the order of writing affects the marks.
 */
import type { MarksScoreDto, MarksStatus } from '../../src/data/assessment/marks.ts'
import { blankScores } from '../assessment/marks.ts'
import { sortedBy } from '../kit/lists.ts'
import { addDays, earlier, timeOn } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE as place } from './place.ts'
import { Random } from './random.ts'

/** The statuses of those half-yearly marks sheets that are not published yet. */
const UNDER_WAY: MarksStatus[] = [
  ...Array<MarksStatus>(12).fill('submitted'),
  ...Array<MarksStatus>(9).fill('pending'),
  'returned',
  'returned',
  'rejected',
  'rejected',
]

/**
 * Returns the timetable assignments for the exam's subjects, from class `fromClass` upwards, and a function that writes
 * the marks sheet of an assignment.
 */
function sheetWriter(world: World, random: Random, examName: string, fromClass: number) {
  const exam = world.exams.get(place.id(`exam/${examName}`))!
  const subjectIds = new Set(exam.subjectSchedules.map(({ subjectId }) => subjectId))
  const sectionIds = new Set(exam.targetSections.map(({ sectionId }) => sectionId))
  // An exam without target sections applies to all sections. A class name that doesn't end in a
  // number becomes NaN here, which fails the comparison, so nursery classes drop out.
  const assignments = world.timetableAssignments
    .where({ instituteId: place.instituteId, status: 'active' })
    .filter(({ subjectId, sectionId }) => subjectIds.has(subjectId) && (!sectionIds.size || sectionIds.has(sectionId)))
    .filter(({ classId }) => Number(/\d+$/.exec(world.classes.get(classId)!.name)?.[0]) >= fromClass)

  const scored = (score: MarksScoreDto): MarksScoreDto => {
    // A few students were ill on the day and have no marks.
    if (random.chance(0.02)) return score
    // The same factor, from 0.35 to below 0.98, applies to both parts. With 20 internal and 80
    // external marks, 0.7 gives 14 and 56. The total adds the rounded parts, so it agrees with
    // them.
    const talent = 0.35 + 0.63 * random.next()
    const internalMarks = Math.round(exam.internalMarks! * talent)
    const externalMarks = Math.round(exam.externalMarks! * talent)
    return { ...score, marks: internalMarks + externalMarks, internalMarks, externalMarks }
  }

  const write = ({ id, ...assignment }: (typeof assignments)[number], status: MarksStatus) => {
    const scores = blankScores(world, assignment.sectionId)
    const daysAfter = (days: number) => earlier(timeOn(addDays(exam.endDate, days), '16:20'))
    // The assignment is spread first, because it has a status of its own that the status of the
    // sheet must replace. A pending sheet keeps blank scores and has no submission time.
    return world.marksEntries.add({
      ...assignment,
      id: place.id(`marks/${examName}/${id}`),
      examId: exam.id,
      maxMarks: exam.totalMarks,
      status,
      createdAt: earlier(timeOn(exam.startDate)),
      submittedAt: status === 'pending' ? null : daysAfter(5),
      publishedAt: status === 'published' ? daysAfter(8) : null,
      adminNote: null,
      scores: status === 'pending' ? scores : scores.map(scored),
    })
  }
  return { assignments, write }
}

export function addMarks(world: World) {
  const random = new Random(`${place.key}/marks`)
  const closed = sheetWriter(world, random, 'Unit Test 1', 6)
  for (const assignment of closed.assignments) closed.write(assignment, 'published')
  const running = sheetWriter(world, random, 'Unit Test 2', 6)
  for (const assignment of running.assignments) running.write(assignment, 'pending')

  // All physics sheets have been returned to the teacher.
  const over = sheetWriter(world, random, 'Half-yearly', 4)
  const isPhysics = ({ subjectId }: { subjectId: string }) => subjectId === place.id('subject/PHY 201')
  // Writes all physics sheets but keeps the first, which is then added again with a note.
  const [returned] = over.assignments.filter(isPhysics).map((assignment) => over.write(assignment, 'returned'))
  world.marksEntries.add({ ...returned!, adminNote: 'The practical marks of four students are missing.' })
  // Sorting by random keys shuffles the sheets. The first 25 take the statuses of UNDER_WAY in
  // turn, and the rest are published.
  const others = sortedBy(
    over.assignments.filter((assignment) => !isPhysics(assignment)),
    () => [random.next()],
  ).map((assignment, index) => over.write(assignment, UNDER_WAY[index] ?? 'published'))

  // One teacher entered only totals.
  const [waiting] = others
  // The first shuffled sheet has the status "submitted", so its scores are filled in. The totals
  // in `marks` stay.
  const scores = waiting!.scores.map((score) => ({ ...score, internalMarks: null, externalMarks: null }))
  world.marksEntries.add({ ...waiting!, scores })
}
