import { afterEach, expect, test, vi } from 'vitest'
import { loginIdentityLines, visibleEmail } from './email.ts'

afterEach(() => vi.unstubAllEnvs())

test.each([
  ['without the setting, no address is hidden', '', ' asha@school.in ', 'asha@school.in'],
  ['an address that ends with ".invalid" is hidden', '', 'u1@x.INVALID', null],
  ['a domain from the setting is hidden', 'portal.example, no-mail.example', 'u1@No-Mail.example', null],
  ['any other domain is shown', 'portal.example, no-mail.example', 'asha@school.in', 'asha@school.in'],
])('%s', (_, domains, address, shown) => {
  vi.stubEnv('VITE_SYNTHETIC_MAIL_DOMAINS', domains)
  expect(visibleEmail(address)).toBe(shown)
})

test('a user without an email address is identified by the phone number', () => {
  expect(loginIdentityLines({ email: 'u1@accounts.invalid', phone: ' 9000000001 ' })).toEqual(['9000000001'])
  expect(loginIdentityLines({ email: null, phone: ' ' })).toEqual([])
})
