import { expect, test } from 'vitest'
import type { SectionDto } from '../../data/classes/classes.ts'
import { BLANK_PLAN, type ExamPlan, examOfPlan, planErrors, sharedMarks, withNewEndDate } from './examPlan.ts'

// A Saturday, followed by a Sunday and Republic Day.
const startDate = '2026-01-24'
const plan: ExamPlan = {
  ...BLANK_PLAN,
  academicYearId: 'year',
  name: 'Half-yearly',
  startDate,
  endDate: '2026-01-28',
  sectionIds: ['a'],
  subjectIds: ['maths', 'art', 'science'],
}

test.each<[string, Partial<ExamPlan>, Partial<Record<keyof ExamPlan, string>>]>([
  ['a whole plan', {}, {}],
  ['marks without shares', { internalMarks: null, externalMarks: null }, {}],
  ['all classes', { classScope: 'all', sectionIds: [] }, {}],
  ['no start', { startDate: '' }, { startDate: 'Exam name, academic year, and start date are required' }],
  [
    'no days',
    { endDate: '', subjectIds: [] },
    {
      endDate: 'Select subjects to calculate end date, or set end date manually',
      subjectIds: 'Select subjects order-wise',
    },
  ],
  ['an end before the start', { endDate: '2026-01-23' }, { endDate: 'End date must be on or after start date' }],
  [
    'more subjects than days',
    { endDate: '2026-01-27' },
    { endDate: 'End date is too short for all subjects after skipping holidays — extend end date' },
  ],
  [
    'shares beyond the total',
    { internalMarks: 30 },
    { externalMarks: 'Internal + external marks must equal total marks' },
  ],
])('%s', (_, changes, expected) => {
  const found = Object.entries(planErrors({ ...plan, ...changes })).filter(([, error]) => error)
  expect(Object.fromEntries(found)).toEqual(expected)
})

test('the end date is recalculated from the subjects, and kept if there are none', () => {
  expect(withNewEndDate({ subjectIds: ['maths', 'art'] })({ ...plan, endDate: '2026-02-20' }).endDate).toBe(
    '2026-01-27',
  )
  expect(withNewEndDate({ subjectIds: [] })(plan).endDate).toBe('2026-01-28')
})

test.each([
  [100, 20, 80],
  [75, 15, 60],
  [33, 7, 26],
])('%i marks are split into %i internal and %i external', (totalMarks, internalMarks, externalMarks) => {
  expect(sharedMarks(totalMarks)).toEqual({ totalMarks, internalMarks, externalMarks })
})

test('an exam for some sections has one paper on each open day', () => {
  const sections = [
    { id: 'a', classId: 'ten' },
    { id: 'b', classId: 'ten' },
  ] as SectionDto[]
  const { targetSections, subjectSchedules } = examOfPlan(plan, sections)
  expect(targetSections).toEqual([{ sectionId: 'a', classId: 'ten' }])
  expect(subjectSchedules?.map(({ subjectId, paperDate }) => [subjectId, paperDate])).toEqual([
    ['maths', '2026-01-24'],
    ['art', '2026-01-27'],
    ['science', '2026-01-28'],
  ])
  expect(examOfPlan({ ...plan, classScope: 'all' }, sections).targetSections).toBeUndefined()
})
