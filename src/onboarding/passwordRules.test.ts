import { expect, test } from 'vitest'
import { passwordRuleErrors, passwordStrengthLabel, passwordStrengthScore } from './passwordRules.ts'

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
