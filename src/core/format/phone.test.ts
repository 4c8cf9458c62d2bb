import { expect, test } from 'vitest'
import { typedPhone } from './phone.ts'

test.each([
  ['a number', '98450 12345', '9845012345'],
  ['a country code', '+91 98450 12345', '9845012345'],
  ['a leading 0', '098450 12345', '9845012345'],
  ['a digit too many', '98450 123456', '9845012345'],
  ['a number that begins like the country code', '91845 01234', '9184501234'],
])('%s typed digit by digit', (_, keys, phone) => {
  expect(keys.split('').reduce((held, key) => typedPhone(held + key, held), '')).toBe(phone)
})
