import { expect, test } from 'vitest'
import {
  isValidEmail,
  isValidIndianMobile,
  passwordRuleErrors,
  passwordStrengthLabel,
  passwordStrengthScore,
} from './fieldRules.ts'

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

const [SHORT, NO_CAPITAL, NO_NUMBER] = [
  'Password must be at least 8 characters',
  'Must include at least one uppercase letter',
  'Must include at least one number',
]
test.each([
  ['', 'Weak', [SHORT, NO_CAPITAL, NO_NUMBER]],
  ['abcdefgh', 'Weak', [NO_CAPITAL, NO_NUMBER]],
  ['A!', 'Fair', [SHORT, NO_NUMBER]],
  ['Abcdefg1', 'Good', []],
  ['Abcdef1!', 'Strong', []],
])('the password "%s" is %s', (password, strength, broken) => {
  expect(passwordStrengthLabel(passwordStrengthScore(password))).toBe(strength)
  expect(passwordRuleErrors(password)).toEqual(broken)
})
