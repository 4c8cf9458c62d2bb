import { expect, test } from 'vitest'
import { isValidEmail, isValidIndianMobile } from './fieldRules.ts'

test.each([
  ['+91 90000 01234', true],
  ['90000 01234', true],
  ['+91-9000001234', true],
  ['+91 90000 012345', false],
  ['919000001234', false],
  ['09000001234', false],
  ['5000001234', false],
])('"%s" as an Indian mobile number: %s', (text, accepted) => {
  expect(isValidIndianMobile(text)).toBe(accepted)
})

test.each([
  [' office@school.example ', true],
  ['the office@school.example', false],
  ['office@school', false],
])('"%s" as an e-mail address: %s', (text, accepted) => {
  expect(isValidEmail(text)).toBe(accepted)
})
