import { expect, test } from 'vitest'
import { withChoicesOfOthers } from './choices.ts'

test.each([
  ['nobody else', 'a b', 'a b', 'b a', 'b a'],
  ['a colleague who ticks another', 'a', 'a c', 'a b', 'a b c'],
  ['a colleague who unticks another', 'a b', 'a', 'a b d', 'a d'],
  ['a colleague who does the same', 'a b', 'a', 'a', 'a'],
  ['a first try whose answer was lost', 'a', 'a b', 'a b', 'a b'],
  ['a colleague, so that nothing would be left', 'a b', 'a', 'b', 'b'],
])('choices made at the same time as %s', async (_, before, now, typed, sent) => {
  const body = { name: 'Meera', role_codes: typed.split(' '), previous: { role_codes: before.split(' ') } }
  const whole = await withChoicesOfOthers({ path: '', body }, async () => ({ roleCodes: now.split(' ') }))
  expect(whole).toEqual({ name: 'Meera', role_codes: sent.split(' ') })
})
