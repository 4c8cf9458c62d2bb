import type { StaffOtpDispatch } from '../../core/auth/staffSignIn.ts'
import { isValidEmail } from '../fieldRules.ts'
import type { AuthStep } from '../kit/AuthStepList.tsx'

type SignInStep =
  | 'institute'
  | 'identifier'
  | 'mobile_otp'
  | 'password'
  | 'pin'
  | 'forgot_password_ids'
  | 'forgot_password_mobile_otp'
  | 'forgot_password_set'
  | 'forgot_pin_ids'
  | 'forgot_pin_mobile_otp'
  | 'forgot_pin_set'

/** What the service returns for an account once the identifier is known. */
type LoginMode = { displayName: string; requiresOtp: boolean }

/** State of the sign-in page. Only the institute is remembered after the page is closed. */
export type SignInState = {
  step: SignInStep
  instituteId: string
  identifier: string
  password: string
  pin: string
  remember: boolean
  mode: LoginMode | null
  /** The one-time code that the user types. */
  code: string
  /** The phone number or email address that the code was sent to, partly hidden. */
  destination: string
  /** The code that was sent. Only a development service returns it. */
  devOtp: string
  /** Proof of a verified code for the first sign-in. `resetGrant` is the proof for setting a new password or PIN. */
  grant: string
  resetGrant: string
  newSecret: string
  newSecretAgain: string
  message: string | null
  /** Success message, shown when there is no error. */
  notice: string | null
  busy: boolean
}

export const startOfSignIn = (instituteId: string): SignInState => ({
  step: 'institute',
  instituteId,
  identifier: '',
  password: '',
  pin: '',
  remember: false,
  mode: null,
  code: '',
  destination: '',
  devOtp: '',
  grant: '',
  resetGrant: '',
  newSecret: '',
  newSecretAgain: '',
  message: null,
  notice: null,
  busy: false,
})

/** Whether the text is an e-mail address, a number of at least ten digits, or a login name. */
export function isStaffLoginIdentifier(text: string) {
  const identifier = text.trim()
  if (identifier.includes('@')) return isValidEmail(identifier)
  return identifier.replace(/\D/g, '').length >= 10 || /^[a-zA-Z0-9._-]{3,64}$/.test(identifier)
}

export const isStaffPin = (text: string) => /^\d{4,8}$/.test(text)

/** State after sending a code. Only a second code needs a notice, because it invalidates the first. */
export const codeSent = ({ step }: SignInState, { maskedDestination, devOtp = '' }: StaffOtpDispatch) => ({
  destination: maskedDestination,
  devOtp,
  code: '',
  notice: step.endsWith('mobile_otp') ? 'A new code is on its way. The earlier one no longer works.' : null,
})

/** The previous step, clearing the fields that must be typed again. */
export function backFrom({ step, mode }: SignInState): Partial<SignInState> {
  switch (step) {
    case 'pin':
      return { step: 'password', pin: '' }
    case 'password':
      return mode?.requiresOtp ? { step: 'mobile_otp', password: '' } : { step: 'identifier', password: '', mode: null }
    case 'mobile_otp':
      return { step: 'identifier', code: '', devOtp: '', mode: null }
    case 'identifier':
    case 'institute':
      return { step: 'institute', identifier: '', mode: null }
    default:
      return { step: 'password' }
  }
}

export function pathOf({ step, mode }: Pick<SignInState, 'step' | 'mode'>): AuthStep[] {
  if (step.startsWith('forgot_')) return []
  const start = [
    { id: 'institute', label: 'Institute' },
    { id: 'identifier', label: 'Your ID' },
  ]
  if (!mode) return [...start, { id: 'unlock', label: 'Secure unlock' }]
  return [
    ...start,
    ...(mode.requiresOtp ? [{ id: 'mobile_otp', label: 'Mobile OTP' }] : []),
    { id: 'password', label: 'Password' },
    { id: 'pin', label: 'PIN' },
  ]
}

export function headingOf({ step, mode, destination }: SignInState): { title: string; subtitle?: string } {
  switch (step) {
    case 'institute':
      return { title: 'Choose your institute', subtitle: 'Pick the school this Admin account belongs to' }
    case 'identifier':
      return { title: 'Your ID', subtitle: 'Email or mobile registered for this institute' }
    case 'mobile_otp':
      return {
        title: 'Enter verification code',
        subtitle: destination ? `Code sent to ${destination}` : 'Confirm the code sent to your mobile',
      }
    case 'password':
      return {
        title: 'Enter password',
        subtitle: mode?.displayName ? `Welcome back, ${mode.displayName}` : 'Use the password for this Admin account',
      }
    case 'pin':
      return { title: 'Enter PIN', subtitle: 'Your Admin unlock PIN, 4 to 8 digits' }
    default:
      return { title: step.startsWith('forgot_pin') ? 'Reset PIN' : 'Reset password' }
  }
}
