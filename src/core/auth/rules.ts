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
    /** Only makes a password stronger. */
    requireSpecial: /[^A-Za-z0-9]/,
    uppercaseMsg: 'Must include at least one uppercase letter',
    numberMsg: 'Must include at least one number',
  },
  phone: {
    /** For a number without its blanks. */
    pattern: /^(\+91[\s-]?)?[6-9]\d{9}$/,
  },
} as const

/** What is wrong with a password that somebody sets. The sign-in takes any other as it was typed. */
export function newPasswordRefusal(password: string, tooShort = `${AUTH_VALIDATION_RULES.password.minLengthMsg}.`) {
  if (password.length < AUTH_VALIDATION_RULES.password.minLength) return tooShort
  return password.trim() ? null : 'A password can’t be only spaces.'
}

/** Digit boxes of a new PIN. */
export const STAFF_PIN_LENGTH = 6

/** Letters and a ninth digit never enter the field of a PIN. */
export const pinDigits = (typed: string) => typed.replace(/\D/g, '').slice(0, 8)
