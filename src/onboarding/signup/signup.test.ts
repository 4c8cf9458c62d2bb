import { afterEach, expect, test, vi } from 'vitest'
import { buildRegistrationPayload } from './registrationPayload.ts'
import { requestSignupOtp, verifySignupOtp } from './signupOtp.ts'
import { EMPTY_STEPS } from './stepRecords.ts'
import {
  logoRefusal,
  validateAdminStep,
  validateInstituteAddressStep,
  validateInstituteStep,
  validateSecurityStep,
} from './validators.ts'

const CODE_FORM = '3–32 characters: letters, numbers, - or _'

test.each([
  ['instituteCode', 'ab', CODE_FORM],
  ['instituteCode', '-school', CODE_FORM],
  ['instituteCode', 'sunrise-001', undefined],
  ['schoolPhone', '+91 90000 01234', undefined],
  ['schoolPhone', '040-2345 6789', undefined],
  ['schoolPhone', '+44 20 7946 0000', undefined],
  ['schoolPhone', '12345', 'Enter a valid school phone number'],
  ['website', '', undefined],
  ['website', 'school', 'Enter a valid website URL'],
  ['website', 'https://www.school.example/about', undefined],
  ['website', 'school.example', undefined],
] as const)('the institute’s %s "%s"', (field, text, message) => {
  expect(validateInstituteStep({ ...EMPTY_STEPS.institute, [field]: text })[field]).toBe(message)
})

test('a pin code must be six digits, without blanks around them', () => {
  const check = (pincode: string) => validateInstituteAddressStep({ ...EMPTY_STEPS.address, pincode }).pincode
  expect(['', ' 500032', '500032'].map(check)).toEqual([
    'Pin code is required',
    'Enter a valid 6-digit pin code',
    undefined,
  ])
})

test.each([
  ['India', 'Telangana', undefined],
  ['UAE', 'Dubai', undefined],
  ['India', 'Dubai', 'State is required'],
])('in %s, the state "%s"', (country, state, message) => {
  expect(validateInstituteAddressStep({ ...EMPTY_STEPS.address, country, state }).state).toBe(message)
})

test('an empty form names every required field once', () => {
  expect(validateAdminStep(EMPTY_STEPS.admin)).toEqual({
    country: undefined,
    state: 'State is required',
    district: 'District is required',
    city: 'City is required',
    pincode: 'Pin code is required',
    role: 'Please select your role',
    firstName: 'First name is required',
    lastName: 'Last name is required',
    username: 'Username is required',
    mobile: 'Mobile number is required',
    email: 'Email is required',
    address: 'Full address is required',
  })
})

test.each([
  [{ password: 'abcdefgh' }, { password: 'Must include at least one uppercase letter' }],
  [
    { password: 'Abcdefg1', confirmPassword: 'Abcdefg2' },
    { password: undefined, confirmPassword: 'Passwords do not match' },
  ],
  [
    { pin: '12345', confirmPin: '12345' },
    { pin: 'PIN must be exactly 6 digits', confirmPin: undefined },
  ],
  [
    { pin: '123456', confirmPin: '123457' },
    { pin: undefined, confirmPin: 'PINs do not match' },
  ],
  [{ acceptTerms: false }, { acceptTerms: 'You must accept the terms to continue' }],
])('the security step with %j', (part, errors) => {
  expect(validateSecurityStep({ ...EMPTY_STEPS.security, ...part })).toMatchObject(errors)
})

test.each([
  ['image/png', 2_097_152, null],
  ['image/png', 2_097_153, 'Logo must be 2 MB or smaller.'],
  ['application/pdf', 10, 'Choose a PNG, JPG, or SVG image.'],
])('a logo of type %s with %i bytes', (type, size, message) => {
  expect(logoRefusal({ type, size })).toBe(message)
})

test('the registration carries what was filled in, and nothing blank', () => {
  const payload = buildRegistrationPayload(
    { ...EMPTY_STEPS.institute, instituteName: ' Sunrise School ', schoolEmail: 'Office@School.example' },
    { ...EMPTY_STEPS.address, street: 'Lake Road ', city: 'Ashapur' },
    { ...EMPTY_STEPS.admin, firstName: 'Asha', lastName: 'Rao', email: ' Asha@School.example', username: 'Asha.Rao' },
  )
  expect(payload).toEqual({
    instituteName: 'Sunrise School',
    schoolEmail: 'office@school.example',
    country: 'India',
    street: 'Lake Road ',
    city: 'Ashapur',
    address: 'Lake Road, Ashapur',
    adminCountry: 'India',
    principalName: 'Asha Rao',
    principalEmail: 'asha@school.example',
    principalMobile: '',
    principalDesignation: 'Principal',
    username: 'asha.rao',
  })
})

const subject = { apiBaseUrl: 'https://api.example/', subjectKey: 'asha@school.example', channel: 'mobile' } as const
const answer = (status: number, body: string) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response(body, { status })),
  )
afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['no data', 200, '{"data":null}', 'Unable to send verification code.'],
  ['no JSON', 502, '<html>', 'Unable to send verification code.'],
  ['a reason', 400, '{"error":{"message":"Too many codes."}}', 'Too many codes.'],
])('an answer with %s to a code request is a failure', async (_, status, body, message) => {
  answer(status, body)
  await expect(requestSignupOtp({ ...subject, destination: '9000001234' })).rejects.toThrow(message)
  expect(fetch).toHaveBeenCalledWith('https://api.example/api/v1/auth/signup/request-otp', expect.anything())
})

test('a grant without an expiry time does not verify the mobile', async () => {
  answer(200, '{"data":{"grant":"proof"}}')
  await expect(verifySignupOtp({ ...subject, otp: '123456' })).rejects.toThrow('Incorrect or expired code.')
})
