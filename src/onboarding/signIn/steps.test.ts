import { expect, test } from 'vitest'
import { backFrom, isStaffLoginIdentifier, startOfSignIn } from './steps.ts'

test.each([
  ['ab', false],
  ['abc', true],
  ['+91 90000-01234', true],
  ['head@school', false],
  [' head@school.example ', true],
  ['two words', false],
])('"%s" as an identifier: %s', (text, accepted) => {
  expect(isStaffLoginIdentifier(text)).toBe(accepted)
})

test('going back from the password of a first sign-in keeps the verified code', () => {
  const state = { ...startOfSignIn(''), step: 'password' as const, grant: 'proof', code: '123456', password: 'x' }
  const first = { ...state, mode: { displayName: 'Farida', requiresOtp: true } }
  expect({ ...first, ...backFrom(first) }).toMatchObject({ step: 'mobile_otp', grant: 'proof', code: '123456' })
  const returning = { ...state, mode: { displayName: 'Vidya', requiresOtp: false } }
  expect(backFrom(returning)).toEqual({ step: 'identifier', password: '', mode: null })
})
