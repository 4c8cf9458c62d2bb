import { expect, test } from 'vitest'
import type { InstituteRegistration } from '../../core/auth/registration.ts'
import type { RegistrationSyncState } from '../../core/auth/registrationState.ts'
import { registrationStatusMessage, registrationStatusView } from './registrationStatus.ts'

const pending = { status: 'pending' } as InstituteRegistration
const REVIEW = 'Institute registration is still under review.'

test.each<[string, Partial<RegistrationSyncState>, string, string]>([
  ['an answer', { snapshot: pending }, 'under_review', REVIEW],
  ['a status of its own', { snapshot: { ...pending, status: 'on_hold' as 'pending' } }, 'under_review', REVIEW],
  ['a failure after an answer', { snapshot: pending, syncError: 'No network' }, 'under_review', 'No network'],
  ['a failure without an answer', { snapshot: undefined, syncError: 'No network' }, 'error', 'No network'],
  ['no registration', { snapshot: null }, 'error', 'Registration not found for this account.'],
  [
    'a refusal without a reason',
    { snapshot: { ...pending, status: 'rejected', rejectionReason: null } },
    'rejected',
    'Application was declined.',
  ],
])('%s is shown for what it is', (_, read, phase, message) => {
  const state = { boundUserId: 'asha', snapshot: undefined, syncError: null, loaded: true, syncing: false, ...read }
  const view = registrationStatusView(state)
  expect(view.phase).toBe(phase)
  expect(registrationStatusMessage(view)).toBe(message)
})
