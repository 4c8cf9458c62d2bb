import { expect, test } from 'vitest'
import type { TimetableSectionSummary, TimetableSlotItem } from '../../data/academics/timetable.ts'
import { defaultBellSchedule } from './bellSchedule.ts'
import { sectionEntries } from './sectionEntries.ts'
import { labelOtherYears, type TimetableSectionOption } from './sectionOptions.ts'
import { subjectColorClasses } from './subjectColors.ts'
import { buildWeek, firstFreeCell, nextCellByKey, slotsWithoutPlace } from './week.ts'

test.each([
  ['Physics Lab', 'violet'],
  ['Earth Science', 'teal'],
  ['Economics', 'cyan'],
  ['Geography', 'violet'],
  ['Dance', 'rose'],
  ['', 'blue'],
])('%s is %s', (subject, color) => {
  expect(subjectColorClasses(subject)).toBe(`tv-subject--${color}`)
})

const slot = (dayOfWeek: number, periodIndex: number, startsAt = '08:00') =>
  ({ dayOfWeek, periodIndex, startsAt }) as TimetableSlotItem

/** Seven periods, but only two on Saturday. */
const schedule = {
  ...defaultBellSchedule(),
  days: defaultBellSchedule().days.map((day) => (day.name === 'Saturday' ? { ...day, periods: 2 } : day)),
}

test('of two slots in one cell the later one shows, and a new period goes to the first free cell', () => {
  const week = buildWeek(schedule, [slot(1, 1), slot(1, 2, '09:00'), slot(1, 2, '09:10'), slot(6, 6)])
  expect(week.slotAt(1, 2)?.startsAt).toBe('09:10')
  expect(firstFreeCell(week)).toEqual({ dayOfWeek: 1, periodIndex: 3, startsAt: '10:00', endsAt: '11:00' })
  expect(slotsWithoutPlace(week, [slot(5, 7), slot(6, 2), slot(6, 3), slot(7, 1)])).toEqual([slot(6, 3), slot(7, 1)])
})

test.each([
  ['down, over lunch', [0, 4], 'ArrowDown', [0, 5]],
  ['into a short day', [4, 2], 'ArrowRight', [5, 2]],
  ['not past its end', [5, 2], 'ArrowDown', null],
  ['not beside it', [4, 3], 'ArrowRight', null],
  ['not out of the week', [0, 1], 'ArrowLeft', null],
] as const)('arrow keys lead %s', (_, from, key, to) => {
  expect(nextCellByKey(buildWeek(schedule, []).days, from, key)).toEqual(to)
})

test('classes of other years are labelled with the year and come last', () => {
  const years = [
    { id: 'old', label: '2025-2026', status: 'completed' as const },
    { id: 'new', label: '2026-2027', status: 'active' as const },
  ].map((year) => ({ ...year, startDate: '', endDate: '', code: '' }))
  const entries = [
    { label: 'Class 9', academicYearId: 'old' },
    { label: 'Class 9', academicYearId: 'new' },
    { label: 'Class 10', academicYearId: 'new' },
    { label: 'Class 12', academicYearId: 'old' },
  ]
  expect(labelOtherYears(entries, years).map(({ label }) => label)).toEqual([
    'Class 9',
    'Class 10',
    'Class 9 · 2025-2026',
    'Class 12 · 2025-2026',
  ])
})

test('drafts and periods without a teacher come first, except those of past years', () => {
  const summary = {
    slotCount: 3,
    activeCount: 3,
    inactiveCount: 0,
    publishStatus: 'published',
  } as TimetableSectionSummary
  const option = (id: string, isOver = false) => ({ id, label: id, isOver }) as TimetableSectionOption
  const entries = sectionEntries(
    [
      { ...summary, sectionId: 'last year’s', publishStatus: 'draft' },
      { ...summary, sectionId: 'published' },
      { ...summary, sectionId: 'without a teacher' },
    ],
    ['new'],
    [option('published'), option('without a teacher'), option('new'), option('last year’s', true)],
    new Map([
      ['last year’s', 2],
      ['without a teacher', 1],
    ]),
  )
  expect(entries.map(({ title, teacherless }) => [title, teacherless])).toEqual([
    ['without a teacher', 1],
    ['new', 0],
    ['published', 0],
    ['last year’s', 0],
  ])
})
