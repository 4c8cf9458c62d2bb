import { expect, test } from 'vitest'
import { isBirthdayOn, parseBirthdayMonthDay, turningAgeOn } from './birthdays.ts'

test.each([
  ['2012-02-29', 2, 29],
  ['05/06/2010', 6, 5],
  ['06/13/2010', 6, 13],
  ['25.12.99', 12, 25],
  ['2010-06-05T23:30:00+05:30', 6, 5],
  [40344, 6, 15],
])('%s is day %i/%i of a year', (value, month, day) => {
  expect(parseBirthdayMonthDay(value)).toEqual({ month, day })
})

test.each([null, '', 'unknown', '13/13/2010', '2010-13-05'])('%s is no birthday', (value) => {
  expect(parseBirthdayMonthDay(value)).toBeNull()
  expect(isBirthdayOn(value)).toBe(false)
})

test('the age is that of the year, also before the birthday', () => {
  const march = new Date(2026, 2, 5)
  expect(turningAgeOn('2010-11-30', march)).toBe(16)
  expect(turningAgeOn('30/11/2010', march)).toBe(16)
  expect(turningAgeOn('in autumn', march)).toBeNull()
  expect(isBirthdayOn('2010-03-05', march)).toBe(true)
})
