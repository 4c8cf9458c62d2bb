import { expect, test } from 'vitest'
import { formatNumber } from '../../../core/format/numbers.ts'
import { numberProblem, parseNumberText } from './numberText.ts'

test.each([
  ['85', 85],
  ['1,25,000', 125_000],
  ['1,250,000.50', 1_250_000.5],
  ['₹ 500', 500],
  ['Rs. 1,500/-', 1500],
  ['₹\u00A0500.00', 500],
  ['₹ १,२५,०००', 125_000],
  ['92 %', null],
  ['.5', 0.5],
  ['-3', -3],
  ['85.', 85],
  ['1,5', null],
  ['12,50', null],
  ['85 5', null],
  ['1e3', null],
  ['.', null],
  ['AB', null],
])('"%s" is the number %s', (text, number) => {
  expect(parseNumberText(text)).toBe(number)
})

test.each([
  ['', ''],
  ['100', ''],
  ['33.35', ''],
  ['33.355', 'Enter at most 2 decimal places'],
  ['-1', 'Enter 0 or more'],
  ['100.01', 'Enter 100 or less'],
  ['absent', 'Enter a number'],
  ['75%', 'Enter a number, not %'],
])('a mark of "%s": %s', (text, problem) => {
  expect(numberProblem(text, { min: 0, max: 100, decimals: 2 })).toBe(problem)
})

test.each([
  [125_000, '1,25,000'],
  [500.5, '500.50'],
])('%s is shown as %s', (amount, text) => {
  expect(formatNumber(amount, 2)).toBe(text)
})
