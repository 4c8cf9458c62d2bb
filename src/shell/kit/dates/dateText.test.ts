import { expect, test } from 'vitest'
import { monthCells } from './calendarMonth.ts'
import { hyphenateDigits, parseDateText } from './dateText.ts'
import { to12HourParts, to24HourTime } from './dateTimeValue.ts'

test.each([
  ['2024-02-29', '2024-02-29'],
  ['2023-02-29', null],
  [' 2024/3/5 ', '2024-03-05'],
  ['5/3/2024', '2024-03-05'],
  ['5-3.2024', '2024-03-05'],
  ['2024-3-5', null],
  ['13/13/2024', null],
  ['0999-01-01', null],
  ['15/01/1010', null],
  ['15 Jan 2010', '2010-01-15'],
  ['5/3/10', '2010-03-05'],
  ['05.03.98', '1998-03-05'],
  ['5/3/1', null],
])('"%s" is read as %s', (typed, day) => {
  expect(parseDateText(typed)).toBe(day)
})

test.each([
  ['20240305', '2024-03-05', '2024-03-05'],
  ['2024-03-05', '2024-03-05', '2024-03-05'],
  ['15/01/2010', '15/01/2010', '2010-01-15'],
  ['20-1-2010', '20-1-2010', '2010-01-20'],
  ['15012010', '15012010', '2010-01-15'],
  ['20012010', '20012010', '2010-01-20'],
  ['19101990', '1910-1990', '1990-10-19'],
])('typing %s shows %s', (keys, shown, day) => {
  const text = keys.split('').reduce((before, key) => hyphenateDigits(before + key), '')
  expect(text).toBe(shown)
  expect(parseDateText(text)).toBe(day)
})

test.each([-1, 11, 19])('a short year %i years from now could be in either century', (distance) => {
  const year = new Date().getFullYear() + distance
  const typed = `5/3/${String(year).slice(2)}`
  expect(parseDateText(typed)).toBe(distance < 0 ? `${year}-03-05` : null)
})

test('months take whole weeks from Monday', () => {
  expect(monthCells(new Date(2021, 1, 1))).toHaveLength(28)
  expect(monthCells(new Date(2026, 1, 1)).indexOf('2026-02-01')).toBe(6)
})

test.each([
  ['00:30', 12, 30, 'AM'],
  ['12:05', 12, 5, 'PM'],
  ['23:59', 11, 59, 'PM'],
] as const)('%s on a 12-hour clock and back', (time, hour12, minute, period) => {
  expect(to12HourParts(time)).toEqual({ hour12, minute, period })
  expect(to24HourTime(hour12, minute, period)).toBe(time)
})
