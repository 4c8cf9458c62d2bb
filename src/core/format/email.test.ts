import { afterEach, expect, test, vi } from 'vitest'
import { loginIdentityLines, visibleEmail } from './email.ts'

afterEach(() => vi.unstubAllEnvs())

test.each([
  ['an unset setting hides nobody', '', ' asha@school.in ', 'asha@school.in'],
  ['".invalid" is nowhere', '', 'u1@x.INVALID', null],
  ['a made-up domain of the deployment', 'portal.example, no-mail.example', 'u1@No-Mail.example', null],
  ['another domain beside it', 'portal.example, no-mail.example', 'asha@school.in', 'asha@school.in'],
])('%s', (_, domains, address, shown) => {
  vi.stubEnv('VITE_SYNTHETIC_MAIL_DOMAINS', domains)
  expect(visibleEmail(address)).toBe(shown)
})

test('somebody without a mailbox is known by the phone number', () => {
  expect(loginIdentityLines({ email: 'u1@accounts.invalid', phone: ' 9000000001 ' })).toEqual(['9000000001'])
  expect(loginIdentityLines({ email: null, phone: ' ' })).toEqual([])
})
