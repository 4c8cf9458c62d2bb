import { expect, test } from 'vitest'
import type { CalendarListItem } from '../data/calendar.ts'
import { buildRuleHolidays, entriesOfMonth, nextEntryOfMonth, timeRangeText, yearFigures } from './calendarEntries.ts'
import type { HolidayRules } from './holidayRules.ts'

const rules: HolidayRules = { sundays: true, secondSaturdays: true, goodFridays: true, festivals: true }
const entry = (date: string, kind = 'holiday', time?: string): CalendarListItem => ({
  id: `${date} ${time}`,
  title: kind,
  date,
  kind,
  time,
})
const labels = (year: string, change: Partial<HolidayRules> = {}) =>
  new Map(buildRuleHolidays(year, { ...rules, ...change }, []).map(({ date, title }) => [date, title]))

test('a day has the name of its most specific holiday, unless that rule is off', () => {
  const all = labels('2027')
  // In 2027, Independence Day is also a Sunday.
  expect(all.get('2027-08-15')).toBe('Independence Day')
  expect(all.get('2027-10-09')).toBe('Dasara')
  expect(all.get('2027-03-26')).toBe('Good Friday')
  expect(all.get('2027-11-13')).toBe('Second Saturday')
  expect(all.has('2027-11-20')).toBe(false)
  const withoutFestivals = labels('2027', { festivals: false })
  expect(withoutFestivals.get('2027-08-15')).toBe('Sunday')
  expect(withoutFestivals.has('2027-01-26')).toBe(false)
  expect(labels('2025').get('2025-10-02')).toBe('Dasara')
})

test('the figures count days off once, and only those of their year', () => {
  const loaded = [entry('2028-01-02'), entry('2028-01-03'), entry('2028-01-03', 'exam'), entry('2027-05-04')]
  const sundays = { ...rules, secondSaturdays: false, goodFridays: false, festivals: false }
  const shown = [...loaded, ...buildRuleHolidays('2028', sundays, loaded)]
  // The holidays are 53 Sundays, the first of them entered by hand, and a Monday.
  expect(yearFigures(shown, '2028')).toEqual({ holidays: 54, events: 1, workingDays: 312 })
})

test.each([
  ['the current month shows the next entry from today', '2026-06', '2026-06-15', '2026-06-20'],
  ['a future month shows its first entry', '2026-06', '2026-05-31', '2026-06-03'],
  ['a past month shows its first entry', '2026-06', '2026-07-01', '2026-06-03'],
  ['nothing is left of this one', '2026-06', '2026-06-21', undefined],
  ['a month of Sundays names one', '2026-08', '2026-06-15', '2026-08-02'],
])('%s', (_, month, today, next) => {
  const loaded = [entry('2026-06-20', 'function'), entry('2026-06-03', 'exam', '09:00')]
  const shown = [...loaded, ...buildRuleHolidays('2026', { ...rules, festivals: false }, loaded)]
  expect(nextEntryOfMonth(entriesOfMonth(shown, month), month, today)?.date).toBe(next)
})

test.each([
  [{ time: '00:15', endTime: '13:30' }, '12:15 AM – 1:30 PM'],
  [{ time: '09:00' }, '9:00 AM'],
  [{ endTime: '12:00' }, ''],
])('the time of %o', (times, text) => {
  expect(timeRangeText(times)).toBe(text)
})
