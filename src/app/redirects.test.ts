import { expect, test } from 'vitest'
import { visitorRedirect } from '../core/auth/paths.ts'
import { closedPageReason, type UserVisit, userRedirect } from './userRedirect.ts'

test.each([
  ['a protected page', '/students', '/welcome'],
  ['a public page', '/terms', null],
  ['a link from an old mail', '/verify-mobile-otp', '/pending-verification'],
])('a visitor of %s', (_, path, target) => {
  expect(visitorRedirect(path)).toBe(target)
})

const at = (path: string, state: Partial<UserVisit> = {}): UserVisit => ({
  path,
  gate: { kind: 'allow' },
  forbidden: false,
  landingPage: '/',
  ...state,
})
const pending = { gate: { kind: 'pending' } } as const

test.each([
  ['a link from an old mail', at('/verify-mobile-otp'), '/pending-verification'],
  ['the login page', at('/login'), '/'],
  ['the login page after a link', at('/login', { landingPage: '/fees?view=students' }), '/fees?view=students'],
  ['the registration form', at('/signup'), '/'],
  ['the recovery of a PIN', at('/forgot-pin'), null],
  ['a page of an applicant under review', at('/fees', pending), '/pending-verification'],
  ['the login page of an applicant under review', at('/login', pending), '/pending-verification'],
  ['the terms, read by an applicant under review', at('/terms', pending), null],
  ['the status page of an applicant under review', at('/pending-verification', pending), null],
  ['a page while the registration is being read', at('/fees', { gate: { kind: 'loading' } }), null],
  ['a page closed to the role', at('/fees', { forbidden: true }), '/'],
  ['a mistyped address, which no role includes', at('/feez', { forbidden: true }), null],
  ['the home page closed to the role', at('/', { forbidden: true }), null],
  ['the set-up page, which no role includes', at('/setup', { forbidden: true }), null],
  ['the inbox, which is open to every user', at('/notifications', { forbidden: true }), null],
])('signed in: %s', (_, visit, target) => {
  expect(userRedirect(visit)).toBe(target)
})

test.each([
  ['an open page', { path: '/fees' }, null],
  [
    'a page closed to the role',
    { path: '/fees/9', forbidden: true },
    'Fees is not available to your role. Your principal or administrator can give you access.',
  ],
  [
    'a switched-off module',
    { path: '/storage', moduleEnabled: false },
    'Storage is switched off on this device. Your principal or administrator can switch it on here, under Modules.',
  ],
  [
    'a switched-off module, for a user who gets a link to its switch',
    { path: '/storage', moduleEnabled: false, maySwitchOn: true },
    'Storage is switched off on this device.',
  ],
  ['the inbox, which opens anyway', { path: '/notifications', moduleEnabled: false }, null],
  ['Home, where each sign-in begins', { path: '/', forbidden: true, moduleEnabled: false }, null],
])('the message for %s', (_, page, reason) => {
  expect(closedPageReason({ forbidden: false, moduleEnabled: true, maySwitchOn: false, ...page })).toBe(reason)
})
