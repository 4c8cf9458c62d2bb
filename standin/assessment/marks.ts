/*
 * Keeps marks sheets, each with the scores of one section in one subject of an exam. A sheet
 * starts with blank scores and goes from the teacher to the office by `submit`, which then
 * publishes, returns or rejects it. The routes made by `move` change the status, while `settle`
 * guards the contents: it refuses duplicates and locks scores outside the states in
 * `WITH_TEACHER`. Answers pass through `answer`, which removes the internal creation time.
 */
import type { MarksEntryDto, MarksScoreDto, MarksStatus } from '../../src/data/assessment/marks.ts'
import { rollRank } from '../academics/enrollments.ts'
import { checkSection } from '../academics/sections.ts'
import type { Api, Call } from '../kit/api.ts'
import { decimal, fixed, id, idOf, list, nullable, object, optional, orElse, text } from '../kit/body.ts'
import { sortedBy } from '../kit/lists.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import { now } from '../kit/time.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'

/** `createdAt` is only used to sort the list and not sent to clients. */
export type MarksSheet = MarksEntryDto & { createdAt: string }

/**
 * In these states scores can be changed and the sheet can be submitted. Both rules use this list,
 * so a state added here affects both.
 */
const WITH_TEACHER: MarksStatus[] = ['pending', 'returned', 'rejected']

const score = nullable(decimal({ min: 0, max: 10_000 }))

const answer = (sheet: MarksSheet): MarksEntryDto => without(sheet, 'createdAt')

/** An empty score for every student of the section. */
export const blankScores = (world: World, sectionId: string): MarksScoreDto[] =>
  sortedBy(world.enrollments.where({ sectionId, status: 'active' }), rollRank).map(
    ({ id: enrollmentId, studentId }) => ({
      studentId,
      enrollmentId,
      marks: null,
      internalMarks: null,
      externalMarks: null,
    }),
  )

/**
 * The sheet's scores, updated with those that were sent. Students who have since moved to another section stay in the
 * sheet, and their scores can still be corrected.
 */
function mergeScores(world: World, { sectionId, scores }: MarksSheet, sent: Omit<MarksScoreDto, 'studentId'>[]) {
  // A map keeps the position of a key that is set again, so corrected lines stay in their place
  // and new students come last.
  const merged = new Map(scores.map((known) => [known.enrollmentId, known]))
  for (const next of sent) {
    const seat = world.enrollments.get(next.enrollmentId)
    // A line already on the sheet is accepted whatever the student's section is now. Any other
    // enrollment must be in the sheet's section at this moment.
    const student = merged.get(next.enrollmentId) ?? (seat?.sectionId === sectionId ? seat : null)
    if (!student) throw invalid('An enrollment belongs to another section.')
    // The student comes from the stored data, because the request has only the enrollment. The
    // sent line replaces all three marks, so a null clears a mark.
    merged.set(next.enrollmentId, { studentId: student.studentId, ...next })
  }
  return [...merged.values()]
}

/**
 * Two sheets without a teacher also count as duplicates, because null is compared like any other
 * value.
 */
function checkSheet(world: World, sheet: MarksSheet) {
  checkSection(world, sheet)
  const { examId, sectionId, subjectId, teacherId } = sheet
  const duplicates = world.marksEntries.where({ examId, sectionId, subjectId, teacherId })
  if (duplicates.some((entry) => entry.id !== sheet.id))
    throw conflict('A marks sheet for this exam, section, subject and teacher already exists')
}

/** Returns a handler that moves a sheet from one of the `from` states to `to`. */
const move = (from: MarksStatus[], to: MarksStatus, fields: (call: Call) => Partial<MarksSheet>) => (call: Call) => {
  const { marksEntries } = call.world
  const sheet = call.record(marksEntries)
  // The body is read before the status is checked, so a malformed one is refused in any state. If
  // the sheet already has the target status, these fields are dropped, and a repeated submit keeps
  // the first `submittedAt`.
  const change = fields(call)
  if (sheet.status === to) return answer(sheet)
  if (!from.includes(sheet.status)) throw conflict(`A ${sheet.status} marks sheet cannot be ${to}.`)
  return answer(marksEntries.change(sheet.id, { ...change, status: to }))
}

/**
 * A missing or empty note becomes null, so returning a sheet without a note also removes an
 * earlier note.
 */
const noteOf = (call: Call) => ({ adminNote: call.change({ adminNote: nullable(text({ min: 0 })) }).adminNote || null })

export function marks(api: Api) {
  api.post(
    '/marks/entries/:id/submit',
    move(WITH_TEACHER, 'submitted', () => ({ submittedAt: now() })),
  )
  api.post(
    '/marks/entries/:id/publish',
    move(['submitted'], 'published', () => ({ publishedAt: now() })),
  )
  api.post('/marks/entries/:id/return', move(['submitted'], 'returned', noteOf))
  api.post('/marks/entries/:id/reject', move(['submitted'], 'rejected', noteOf))

  resource(api, {
    path: '/marks/entries',
    records: 'marksEntries',
    body: {
      academicYearId: fixed(idOf('academicYears')),
      classId: fixed(idOf('classes')),
      sectionId: fixed(idOf('sections')),
      examId: fixed(idOf('exams')),
      subjectId: fixed(idOf('subjects')),
      teacherId: fixed(orElse(nullable(idOf('teachers')), null)),
      maxMarks: decimal({ min: 1, max: 10_000 }),
      adminNote: orElse(nullable(text({ min: 0 })), null),
    },
    besides: {
      scores: optional(list(object({ enrollmentId: id, marks: score, internalMarks: score, externalMarks: score }))),
    },
    fresh: ({ sectionId }, { world }) => ({
      status: 'pending' as const,
      submittedAt: null,
      publishedAt: null,
      scores: blankScores(world, sectionId),
      createdAt: now(),
    }),
    filters: ['academicYearId', 'sectionId', 'examId', 'subjectId', 'teacherId', 'status'],
    // Negated, so that the newest sheet comes first.
    order: ({ createdAt }) => [-Date.parse(createdAt)],
    search: () => [],
    settle: (next, previous, { world }, { scores }) => {
      // The fields that identify a sheet are `fixed`, so duplicates are checked only when a sheet
      // is created.
      if (!previous) checkSheet(world, next)
      const isLocked = previous && !WITH_TEACHER.includes(previous.status)
      // A locked sheet still accepts a change of `adminNote`, and also an unchanged `maxMarks`.
      // Sending any list of scores is refused, even an empty one.
      if (isLocked && (scores || next.maxMarks !== previous.maxMarks))
        throw conflict(`The scores of a ${previous.status} marks sheet are locked.`)
      // For a new sheet, `next` has the blank scores from `fresh`, so the scores sent with it fill
      // in those lines and the other students stay blank.
      return scores ? { ...next, scores: mergeScores(world, next, scores) } : next
    },
    answer: (sheets) => sheets.map(answer),
  })
}
