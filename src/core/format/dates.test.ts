import { expect, test } from 'vitest'
import { shortMoment } from './dateFormat.ts'
import { formatDayLabel, parseDateToIso, spreadsheetSerialToYmd, todayInTimeZone, ymdFromParts } from './dates.ts'

test.each([
  ['India is a day ahead in the evening', 'Asia/Kolkata', '20:00', '2026-06-06'],
  ['a blank zone means India', ' ', '20:00', '2026-06-06'],
  ['UTC', 'UTC', '20:00', '2026-06-05'],
  ['the last minute of the day in India', undefined, '18:29', '2026-06-05'],
  ['midnight in India', undefined, '18:30', '2026-06-06'],
])('today: %s', (_, zone, time, day) => {
  expect(todayInTimeZone(zone, new Date(`2026-06-05T${time}:00Z`))).toBe(day)
})

test.each([
  ['a leap day', [2024, 2, 29], '2024-02-29'],
  ['no leap day', [2023, 2, 29], null],
  ['April has 30 days', [2026, 4, 31], null],
  ['too early', [1899, 12, 31], null],
  ['no number', [Number.NaN, 1, 1], null],
  ['a fraction', [2026, 1.5, 1], null],
] as const)('a day of numbers: %s', (_, [year, month, day], key) => {
  expect(ymdFromParts(year, month, day)).toBe(key)
})

test.each([
  [45_000, '2023-03-15'],
  [2, '1900-01-01'],
  [1, null],
  [73_415, '2100-12-31'],
  [73_416, null],
  [Number.NaN, null],
])('spreadsheet day %s', (serial, key) => {
  expect(spreadsheetSerialToYmd(serial)).toBe(key)
})

test.each(['TBD', '', 'next week'])('a day label for "%s"', (text) => {
  expect(formatDayLabel(text)).toBe(text || 'TBD')
})

test.each([
  ['2010-06-15', '2010-06-15'],
  [' 2010/6/5 ', '2010-06-05'],
  ['2010-02-30', null],
  ['15/06/2010', '2010-06-15'],
  ['06/15/2010', '2010-06-15'],
  ['5.6.70', '1970-06-05'],
  ['5-6-69', '2069-06-05'],
  ['40344.7', '2010-06-16'],
  [40_344, '2010-06-15'],
  ['15 June 2010', '2010-06-15'],
  ['15-Jun-2010', '2010-06-15'],
  ['Tue, 1st Jun 2010', '2010-06-01'],
  ['June 15, 2010', '2010-06-15'],
  ['2010-06-15T09:30', '2010-06-15'],
  ['31 June 2010', null],
  ['15 June 10', null],
  ['2010', null],
  ['June 2010', null],
  ['Class 5', null],
  ['Class 5 2010', null],
  ['Maya 5 2010', null],
  ['soon', null],
  ['', null],
  [null, null],
])('the day written as %s is %s', (written, key) => {
  expect(parseDateToIso(written)).toBe(key)
})

test('a time is written the Indian way, a missing one as a dash, and one that cannot be read as it came', () => {
  expect(shortMoment('2026-06-05T12:00:00')).toBe('5 Jun, 12:00 pm')
  expect(shortMoment(undefined)).toBe('—')
  expect(shortMoment('soon')).toBe('soon')
})
