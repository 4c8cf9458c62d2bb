import { expect, test } from 'vitest'
import { birthdayWishLink, toWishPhone } from './birthdayWishes.ts'

test.each([
  ['+91 90000 01234', '919000001234'],
  ['9000001234', '919000001234'],
  ['900000123', null],
  [null, null],
])('%s is wished at %s', (phone, wished) => {
  expect(toWishPhone(phone)).toBe(wished)
})

test('the whole message arrives, whatever the school is called', () => {
  const signature = { instituteName: 'R&D School #1', principalName: ' ' }
  const link = new URL(birthdayWishLink({ name: 'Asha', role: 'Student' }, '919000001234', signature))
  expect(link.pathname + link.searchParams.get('phone')).toBe('/send919000001234')
  expect(link.searchParams.get('text')?.split('\n').slice(2)).toEqual([
    '',
    'Warm wishes from R&D School #1',
    'Principal: Principal',
  ])
})
