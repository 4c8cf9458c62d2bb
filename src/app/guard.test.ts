import { expect, test } from 'vitest'
import { type GuardState, guardRedirect } from './guard.ts'

const at = (path: string, state: Partial<GuardState> = {}): GuardState => ({
  path,
  auth: 'signed-in',
  gate: { kind: 'allow' },
  forbidden: false,
  landingPage: '/',
  ...state,
})
const signedOut = { auth: 'signed-out' } as const
const pending = { gate: { kind: 'pending' } } as const

test.each([
  ['a signed-out visitor of a protected page', at('/students', signedOut), '/welcome'],
  ['a signed-out visitor of a public page', at('/terms', signedOut), null],
  ['a page while nobody knows who is signed in', at('/students', { auth: 'pending' }), null],
  ['a link from an old mail', at('/verify-mobile-otp', signedOut), '/pending-verification'],
  ['the login page, signed in', at('/login'), '/'],
  ['the login page after a link', at('/login', { landingPage: '/fees?view=students' }), '/fees?view=students'],
  ['the registration form, signed in', at('/signup'), '/'],
  ['the recovery of a PIN, signed in', at('/forgot-pin'), null],
  ['a page of an applicant under review', at('/fees', pending), '/pending-verification'],
  ['the login page of an applicant under review', at('/login', pending), '/pending-verification'],
  ['the terms, read by an applicant under review', at('/terms', pending), null],
  ['the status page of an applicant under review', at('/pending-verification', pending), null],
  ['a page while the registration is being read', at('/fees', { gate: { kind: 'loading' } }), null],
  ['a page closed to the role', at('/fees', { forbidden: true }), '/'],
  ['a mistyped address, which no role holds', at('/feez', { forbidden: true }), null],
  ['the home page closed to the role', at('/', { forbidden: true }), null],
  ['the set-up page, which no role holds', at('/setup', { forbidden: true }), null],
])('%s', (_, state, target) => {
  expect(guardRedirect(state)).toBe(target)
})
