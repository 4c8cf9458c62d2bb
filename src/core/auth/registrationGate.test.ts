import { beforeEach, expect, test } from 'vitest'
import type { InstituteRegistration } from './registration.ts'
import { getRegistrationGate } from './registrationGate.ts'
import { resetRegistrationSync, setRegistrationSnapshot } from './registrationState.ts'
import type { AuthUser } from './session.ts'

const applicant = { id: 'asha', email: 'asha@example.com', isVerified: false, instituteId: '' } as AuthUser
const member = { ...applicant, isVerified: true, instituteId: 'b' }
const registration = (part: Partial<InstituteRegistration>) =>
  ({ applicantUserId: 'asha', status: 'pending', instituteId: null, ...part }) as InstituteRegistration

beforeEach(resetRegistrationSync)

test.each([
  ['nobody', null, registration({}), 'allow'],
  ['an applicant under review', applicant, registration({}), 'pending'],
  ['a refused applicant', applicant, registration({ status: 'rejected' }), 'rejected'],
  [
    'an applicant whose institute is being entered',
    applicant,
    registration({ status: 'approved', instituteId: 'a' }),
    'loading',
  ],
  [
    'somebody who has registered another institute',
    member,
    registration({ status: 'approved', instituteId: 'a' }),
    'allow',
  ],
  [
    'a user while the registration of the last one is known',
    member,
    registration({ applicantUserId: 'ravi' }),
    'loading',
  ],
])('the gate for %s', (_, user, known, kind) => {
  setRegistrationSnapshot(known)
  expect(getRegistrationGate(user)).toEqual({ kind })
})

test('an unread registration holds back applicants only', () => {
  expect(getRegistrationGate(applicant).kind).toBe('loading')
  expect(getRegistrationGate(member).kind).toBe('allow')
})
