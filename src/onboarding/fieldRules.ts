import { AUTH_VALIDATION_RULES } from '../core/auth/rules.ts'

const { email, phone } = AUTH_VALIDATION_RULES

/** Error message per field. A valid field has no entry, or an empty one. */
export type FieldErrors<Data> = { [Field in keyof Data]?: string }

export const hasFieldErrors = (errors: FieldErrors<Record<string, unknown>>) => Object.values(errors).some(Boolean)

export const isValidEmail = (text: string) => email.pattern.test(text.trim())

export const isValidIndianMobile = (text: string) => phone.pattern.test(text.replace(/\s/g, ''))

export function validateEmailField({ email: text }: { email: string }): FieldErrors<{ email: string }> {
  if (!text.trim()) return { email: 'Email is required' }
  return isValidEmail(text) ? {} : { email: email.message }
}
