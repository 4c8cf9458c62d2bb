import { expect, test } from 'vitest'
import type { TimetableSlotItem } from '../../data/timetable.ts'
import { defaultBellSchedule } from './bellSchedule.ts'
import { tellYearsApart } from './sectionOptions.ts'
import { subjectColorClasses } from './subjectColors.ts'
import { buildWeek, cellBeyond, firstFreeCell } from './week.ts'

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

/** Seven periods, on Saturdays two. */
const schedule = {
  ...defaultBellSchedule(),
  days: defaultBellSchedule().days.map((day) => (day.name === 'Saturday' ? { ...day, periods: 2 } : day)),
}

test('of two slots in one place the later one shows, and a new period goes to the first free place', () => {
  const week = buildWeek(schedule, [slot(1, 1), slot(1, 2, '09:00'), slot(1, 2, '09:10'), slot(6, 6)])
  expect(week.slotAt(1, 2)?.startsAt).toBe('09:10')
  expect(firstFreeCell(week)).toEqual({ dayOfWeek: 1, periodIndex: 3, startsAt: '10:00', endsAt: '11:00' })
})

test.each([
  ['down, over lunch', [0, 4], 'ArrowDown', [0, 5]],
  ['into a short day', [4, 2], 'ArrowRight', [5, 2]],
  ['not past its end', [5, 2], 'ArrowDown', null],
  ['not beside it', [4, 3], 'ArrowRight', null],
  ['not out of the week', [0, 1], 'ArrowLeft', null],
] as const)('arrow keys lead %s', (_, from, key, to) => {
  expect(cellBeyond(buildWeek(schedule, []).days, from, key)).toEqual(to)
})

test('of two classes of one name last year’s bears its year and comes later', () => {
  const years = [
    { id: 'old', label: '2025-2026', status: 'completed' as const },
    { id: 'new', label: '2026-2027', status: 'active' as const },
  ].map((year) => ({ ...year, startDate: '', endDate: '', code: '' }))
  const entries = [
    { label: 'Class 9', academicYearId: 'old' },
    { label: 'Class 9', academicYearId: 'new' },
    { label: 'Class 10', academicYearId: 'old' },
  ]
  expect(tellYearsApart(entries, years).map(({ label }) => label)).toEqual([
    'Class 9',
    'Class 9 · 2025-2026',
    'Class 10',
  ])
})
