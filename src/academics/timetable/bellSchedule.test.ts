import { beforeEach, expect, test, vi } from 'vitest'
import { writeJson } from '../../core/storage/storage.ts'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import { appendBreak, moveBellItem, validateBellItems } from './bellItems.ts'
import { type BellItem, defaultBellSchedule } from './bellSchedule.ts'
import { scheduleFromSlots } from './scheduleFromSlots.ts'
import { buildScheduleView, scheduleSummary } from './scheduleView.ts'
import {
  listScheduledSectionIds,
  loadInstituteBellSchedule,
  loadSectionBellSchedule,
  saveSectionBellSchedule,
} from './storedSchedules.ts'

beforeEach(() => void vi.stubGlobal('localStorage', new FakeStorage()))

const written = (items: readonly BellItem[] = []) => items.map(({ label, start, end }) => `${label} ${start}-${end}`)

/** The slots of a Monday. */
const monday = (...times: string[]) =>
  times.map((time, index) => {
    const [startsAt = '', endsAt = ''] = time.split('-')
    return { dayOfWeek: 1, periodIndex: index + 1, startsAt, endsAt }
  })

test.each([
  ['9 minutes are no break', monday('09:00-10:00', '10:09-11:00'), []],
  ['10 minutes are one', monday('09:00-10:00', '10:10-11:00'), ['Break 10:00-10:10']],
  ['around noon it is lunch', monday('10:00-11:00', '11:10-12:00'), ['Lunch 11:00-11:10']],
  ['so is half an hour at any time', monday('08:00-09:00', '09:30-10:00'), ['Lunch 09:00-09:30']],
  [
    'the longest pause of a long day is its lunch',
    monday('08:00-08:40', '08:40-09:20', '09:25-10:00', '10:08-10:40', '10:40-11:20'),
    ['Lunch 10:00-10:08'],
  ],
  ['a day without pauses keeps its times', monday('08:00-09:00', '09:00-10:00', '10:00-11:00', '11:00-12:00'), []],
])('breaks between the periods of a section: %s', (_, slots, breaks) => {
  const items = scheduleFromSlots(slots)?.bellItems ?? []
  expect(written(items.filter(({ kind }) => kind === 'break'))).toEqual(breaks)
  expect(validateBellItems(items).filter(({ severity }) => severity === 'error')).toEqual([])
})

test('a single slot implies the periods before it and one working day', () => {
  const schedule = scheduleFromSlots([{ dayOfWeek: 2, periodIndex: 3, startsAt: '10:00:00', endsAt: '10:45:00' }])
  expect(written(schedule?.bellItems)).toEqual(['P1 08:00-09:00', 'P2 09:00-10:00', 'P3 10:00-10:45'])
  expect(schedule?.days.filter(({ active }) => active)).toEqual([{ name: 'Tuesday', active: true, periods: 3 }])
})

test('a longer day adds rows, and the summary marks shorter days', () => {
  const schedule = defaultBellSchedule()
  expect(scheduleSummary(buildScheduleView(schedule))).toBe(
    '6 days · 42 periods/week · from 08:00 · Lunch (Mon, Tue, Wed, Thu, Fri, Sat)',
  )
  const days = schedule.days.map((day) => ({ ...day, periods: { Monday: 8, Saturday: 4 }[day.name as string] ?? 7 }))
  const view = buildScheduleView({ ...schedule, days })
  expect(view.periodRows.at(-1)).toMatchObject({ label: 'P8', start: '15:45', end: '16:45', period: 8 })
  expect(scheduleSummary(view)).toContain(
    '40 periods/week · from 08:00 · Lunch (Mon, Tue×7, Wed×7, Thu×7, Fri×7, Sat×4)',
  )
})

test('an item keeps its times when it moves, and the day says what no longer fits', () => {
  const items = appendBreak(defaultBellSchedule().bellItems, 'Morning Break')
  const id = items.at(-1)?.id ?? ''
  expect(written(items).at(-1)).toBe('Morning Break 15:45-16:00')
  expect(moveBellItem(items, id, 1)).toEqual(items)
  expect(validateBellItems(moveBellItem(items, id, -1))).toEqual([
    { severity: 'warning', message: 'Gap between P6 and Morning Break.' },
    { severity: 'error', message: 'P7 overlaps Morning Break.' },
  ])
})

test("a section's schedule is restored, and damaged ones are ignored", () => {
  const schedule = { ...defaultBellSchedule(), startTime: '07:30' }
  saveSectionBellSchedule('section-a', schedule, 'school')
  expect(loadSectionBellSchedule('section-a', 'school')).toEqual(schedule)
  expect(loadSectionBellSchedule('section-a', 'other school')).toBeNull()
  expect(listScheduledSectionIds('school')).toEqual(['section-a'])

  for (const damaged of [[], null, 'text']) {
    writeJson('tavrin.admin.timetable-schedule.v1.multi_institute', damaged)
    expect(loadInstituteBellSchedule()).toEqual(defaultBellSchedule())
  }
  writeJson('tavrin.admin.timetable-schedule.v1.multi_institute', { days: [], defaultPeriodsPerDay: 2 })
  expect(written(loadInstituteBellSchedule().bellItems)).toEqual(['P1 08:00-09:00', 'P2 09:00-10:00'])
})
