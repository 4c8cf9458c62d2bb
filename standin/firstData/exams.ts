/*
 * Plans exams around today, with dates counted in school days, so that the list shows past, near
 * and distant ones. `addExam` works backwards from an end date, gives each subject its own day and
 * fills in the usual values, which the calls in `addExams` replace where an exam differs. The
 * active year, the subjects, the sections and the holidays should be in place first.
 */
import type { ExamDto } from '../../src/data/assessment/exams.ts'
import { addDays, earlier, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { sectionNamed, yearOf } from './academics.ts'
import { NEEMGROVE as place } from './place.ts'
import { schoolDaysBefore } from './schoolDays.ts'

const TEST_SUBJECTS = ['ENG 101', 'MTH 101', 'MTH 201', 'SCI 101', 'SOC 101']
const SENIOR_SUBJECTS = ['PHY 201', 'CHE 201', 'BIO 201', 'ACC 201', 'ECO 201']
const ALL_SUBJECTS = [...TEST_SUBJECTS, 'HIN 101', ...SENIOR_SUBJECTS]

/** Adds an exam with one paper a day. The last paper is on the last school day before `end`. */
function addExam(world: World, name: string, end: string, subjects: string[], fields: Partial<ExamDto> = {}) {
  // One day is requested even without subjects, because the start and end are read from this list.
  // Quiz Day has no papers and so starts and ends on the same day.
  const days = schoolDaysBefore(world, place, end, Math.max(subjects.length, 1)).reverse()
  const [startDate, endDate] = [days[0]!, days.at(-1)!]
  const id = place.id(`exam/${name}`)
  // `fields` is spread last and replaces the defaults, but it does not reach into the papers.
  // Their end is therefore read from `fields` separately; without that, the papers of a unit test
  // would end at 12:30 while the exam says 10:30.
  world.exams.add({
    id,
    instituteId: place.instituteId,
    academicYearId: yearOf(world, place, 'active').id,
    name,
    header: `Neemgrove School · ${name}`,
    startDate,
    endDate,
    defaultStartsAt: '09:30',
    defaultEndsAt: '12:30',
    totalMarks: 100,
    internalMarks: 20,
    externalMarks: 80,
    audienceScope: 'year',
    targetSections: [],
    subjectSchedules: subjects.map((code, index) => ({
      id: place.id(`exam/${name}/${code}`),
      subjectId: place.id(`subject/${code}`),
      paperDate: days[index]!,
      startsAt: '09:30',
      endsAt: fields.defaultEndsAt ?? '12:30',
      room: 'Main hall',
      invigilatorTeacherId: null,
    })),
    scheduleStatus: 'published',
    lifecycleStatus: 'open',
    updatedAt: earlier(timeOn(addDays(startDate, -14))),
    ...fields,
  })
}

const UNIT_TEST = { totalMarks: 25, internalMarks: 5, externalMarks: 20, defaultEndsAt: '10:30' }

/** Exams in every state: closed, finished, with and without papers ahead, and draft. */
export function addExams(world: World) {
  // Sets the scope and the sections together, since the default is the whole year with an empty
  // list. The sections are looked up by label and must exist by now.
  const onlyFor = (...labels: string[]): Partial<ExamDto> => ({
    audienceScope: 'section',
    targetSections: labels.map((label) => {
      const { id: sectionId, classId } = sectionNamed(world, place, label)
      return { sectionId, classId }
    }),
  })
  const inDays = (days: number) => addDays(today(), days)

  addExam(world, 'Unit Test 1', inDays(-110), TEST_SUBJECTS, { ...UNIT_TEST, lifecycleStatus: 'closed' })
  addExam(world, 'Half-yearly', inDays(-20), ALL_SUBJECTS)
  // Three papers on the last school days before the day three days from now, so the last one is at
  // most two days ahead.
  addExam(world, 'Unit Test 2', inDays(3), ['ENG 101', 'MTH 201', 'SCI 101'], {
    ...UNIT_TEST,
    ...onlyFor('CLASS-9-A', 'CLASS-9-B', 'CLASS-10-A'),
  })
  addExam(world, 'Quiz Day', inDays(10), [], { totalMarks: 20, internalMarks: null, externalMarks: null })
  addExam(world, 'Pre-board', inDays(25), ['ENG 101', 'MTH 201', 'SCI 101'], onlyFor('CLASS-10-A', 'CLASS-10-B'))
  addExam(world, 'Annual', inDays(80), ALL_SUBJECTS, { scheduleStatus: 'draft' })
}
