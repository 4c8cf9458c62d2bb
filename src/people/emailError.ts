import { AUTH_VALIDATION_RULES } from '../core/auth/rules.ts'

/** The error of an optional email address, or false. */
export const emailError = (email: string) =>
  email.trim() !== '' && !AUTH_VALIDATION_RULES.email.pattern.test(email.trim()) && 'Enter a valid email address.'
