import { expect, test } from 'vitest'
import { phoneNumberIn, typedPhone } from './phone.ts'

test.each([
  ['a number', '98450 12345', '9845012345'],
  ['a country code', '+91 98450 12345', '9845012345'],
  ['a leading 0', '098450 12345', '9845012345'],
  ['a digit too many', '98450 123456', '9845012345'],
  ['a number in Hindi digits', '९८४५० १२३४५६', '9845012345'],
  ['a number that begins like the country code', '91845 01234', '9184501234'],
])('%s typed digit by digit', (_, keys, phone) => {
  expect(keys.split('').reduce((held, key) => typedPhone(held + key, held), '')).toBe(phone)
})

test.each([
  '9845012345',
  '98450-12345',
  '0 98450 12345',
  '91 98450 12345',
  '+91 (98450) 12345',
  '0091.98450.12345',
  '\u202A+91\u00A098450\u201112345\u202C',
])('"%s" is one number', (text) => {
  expect(phoneNumberIn(text)).toBe('9845012345')
  expect(typedPhone(text, '')).toBe('9845012345')
})

test('ten digits that begin with 0 are a number with a digit too few', () => {
  expect(phoneNumberIn('0984501234')).toBeNull()
  expect(typedPhone('0984501234', '098450123')).toBe('984501234')
})

test.each([
  ['two numbers', '98765 00001 98765 00002', ''],
  ['a number with an alternative', '98765 00001 / 2', ''],
  ['a digit too many', '98450123456', ''],
  ['a second number pasted behind the first', '98450123459876500001', '9845012345'],
  ['another country code', '+1 98450 12345', ''],
])('%s stays in the field as pasted', (_, text, before) => {
  expect(phoneNumberIn(text)).toBeNull()
  expect(typedPhone(text, before)).toBe(text)
})
