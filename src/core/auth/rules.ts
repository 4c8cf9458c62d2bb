import { withUsualDigits } from '../format/digits.ts'

/** Rules of the sign-in and registration forms. */
export const AUTH_VALIDATION_RULES = {
  email: {
    pattern: /^[^\s@]+@[^\s@]+\.[^\s@]+$/,
    message: 'Please enter a valid email address',
  },
  password: {
    minLength: 8,
    minLengthMsg: 'Password must be at least 8 characters',
    requireUppercase: /[A-Z]/,
    requireNumber: /[0-9]/,
    /** Optional: only improves the strength shown for a password. */
    requireSpecial: /[^A-Za-z0-9]/,
    uppercaseMsg: 'Must include at least one uppercase letter',
    numberMsg: 'Must include at least one number',
  },
  phone: {
    /** Matches an Indian mobile number. Remove the spaces between its digits first. */
    pattern: /^(\+91[\s-]?)?[6-9]\d{9}$/,
  },
} as const

/**
 * Why a new password is refused; null when it is allowed. Not for the sign-in, which must accept every existing
 * password.
 */
export function newPasswordRefusal(password: string, tooShort = `${AUTH_VALIDATION_RULES.password.minLengthMsg}.`) {
  if (password.length < AUTH_VALIDATION_RULES.password.minLength) return tooShort
  return password.trim() ? null : 'A password can’t be only spaces.'
}

/** Number of digits of a new PIN. */
export const STAFF_PIN_LENGTH = 6

/** What a PIN field keeps of the typed text: only digits, and at most eight of them. */
export const pinDigits = (typed: string) => withUsualDigits(typed).replace(/\D/g, '').slice(0, 8)
