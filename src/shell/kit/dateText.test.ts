import { expect, test } from 'vitest'
import { monthCells } from './calendarMonth.ts'
import { parseDateText } from './dateText.ts'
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
])('"%s" is read as %s', (typed, day) => {
  expect(parseDateText(typed)).toBe(day)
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
