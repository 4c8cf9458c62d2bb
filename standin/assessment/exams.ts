/*
 * Serves exams together with their papers, the `subjectSchedules`. `settle` checks the papers
 * against the institute's subjects and puts them into the exam, and `saved` then notifies the
 * participants when the timetable becomes public. Papers have no routes of their own here: a
 * client changes them by sending the whole list with the exam.
 */
import type { ExamDto } from '../../src/data/assessment/exams.ts'
import { accountsOf, audienceOf, notify } from '../communication/notify.ts'
import type { Api } from '../kit/api.ts'
import { clock, day, decimal, fixed, idOf, list, nullable, object, oneOf, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { invalid } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'

const marks = decimal({ min: 0, max: 10_000 })

/** Notifies all teachers, and the students and parents of the sections that take the exam. */
function tellOfTimetable(world: World, exam: ExamDto) {
  const { instituteId, name, startDate, endDate, targetSections } = exam
  // An exam for the whole year reaches all students and parents of the institute. Otherwise, each
  // target section is treated as an audience of its own.
  const families =
    exam.audienceScope === 'year'
      ? (['students', 'parents'] as const).map((group) => accountsOf(world, instituteId, group))
      : targetSections.map((section) => audienceOf(world, { instituteId, audienceScope: 'classes', ...section }))
  // The groups can overlap, for example when a parent has children in two of the sections. The set
  // keeps each account once, so nobody is notified twice.
  const recipients = new Set([accountsOf(world, instituteId, 'teachers'), ...families].flatMap((group) => [...group]))
  const title = `${name}: the timetable is out`
  const body = `From ${startDate} to ${endDate}.`
  notify(world, { instituteId, title, body, category: 'exams', priority: 'important', deepLink: '/exams' }, recipients)
}

export function exams(api: Api) {
  resource(api, {
    path: '/exams',
    records: 'exams',
    body: {
      academicYearId: fixed(idOf('academicYears')),
      name: text({ max: 200 }),
      header: nullable(text({ min: 0 })),
      startDate: day,
      endDate: day,
      defaultStartsAt: clock,
      defaultEndsAt: clock,
      totalMarks: marks,
      internalMarks: nullable(marks),
      externalMarks: nullable(marks),
      audienceScope: oneOf('year', 'section'),
      targetSections: orElse(list(object({ sectionId: idOf('sections'), classId: idOf('classes') })), []),
      scheduleStatus: orElse(oneOf('draft', 'published'), 'draft'),
      lifecycleStatus: orElse(text(), 'open'),
    },
    besides: {
      subjectSchedules: orElse(
        list(
          object({
            // Accept any text and not only ids, because institutes without subjects send the name of a subject. A name
            // is rejected below with a clearer message.
            subjectId: text(),
            paperDate: day,
            startsAt: clock,
            endsAt: clock,
            room: orElse(nullable(text({ min: 0 })), null),
            invigilatorTeacherId: orElse(nullable(idOf('teachers')), null),
          }),
        ),
        [],
      ),
    },
    fresh: () => ({ subjectSchedules: [], updatedAt: '' }),
    filters: ['academicYearId', 'scheduleStatus', 'lifecycleStatus'],
    // Negated, so that the exam with the latest start date comes first.
    order: ({ startDate }) => [-Date.parse(startDate)],
    settle: (next, _, { world }, { subjectSchedules: papers }) => {
      // An unknown id gives undefined, which never equals the institute's id. So a subject's name
      // and a subject of another institute are refused in the same way.
      const isKnown = ({ subjectId }: { subjectId: string }) =>
        world.subjects.get(subjectId)?.instituteId === next.instituteId
      if (papers && !papers.every(isKnown)) throw invalid('Subject not found in this institute')
      // A year exam drops its target sections, so a change back to `section` has to send them
      // again. Sent papers all get new ids, and an empty list removes the stored ones. If none
      // were sent, `papers` is undefined and the stored ones stay.
      return {
        ...next,
        targetSections: next.audienceScope === 'year' ? [] : next.targetSections,
        subjectSchedules: papers?.map((paper) => ({ id: newId(), ...paper })) ?? next.subjectSchedules,
      }
    },
    // Only the step to `published` counts, so saving a published exam again is silent. A new exam
    // has no `previous` and is announced if created as published. Going back to draft and
    // publishing again announces it again.
    saved: (exam, previous, { world }) => {
      if (exam.scheduleStatus === 'published' && previous?.scheduleStatus !== 'published') tellOfTimetable(world, exam)
    },
    remove: () => {},
  })
}
