import { AUTH_VALIDATION_RULES } from '../core/auth/rules.ts'

const { password } = AUTH_VALIDATION_RULES

/** Rules for password strength. The last one is optional and only raises the strength. */
export const PASSWORD_RULES = [
  {
    label: 'At least 8 characters',
    message: password.minLengthMsg,
    isMet: (text: string) => text.length >= password.minLength,
  },
  {
    label: 'One uppercase letter',
    message: password.uppercaseMsg,
    isMet: (text: string) => password.requireUppercase.test(text),
  },
  { label: 'One number', message: password.numberMsg, isMet: (text: string) => password.requireNumber.test(text) },
  { label: 'One special character', isMet: (text: string) => password.requireSpecial.test(text) },
]

export const passwordRuleErrors = (text: string) =>
  PASSWORD_RULES.flatMap(({ message, isMet }) => (message && !isMet(text) ? [message] : []))

export const passwordStrengthScore = (text: string) => PASSWORD_RULES.filter(({ isMet }) => isMet(text)).length

const STRENGTHS = [
  { label: 'Weak', tone: 'danger' },
  { label: 'Weak', tone: 'danger' },
  { label: 'Fair', tone: 'warning' },
  { label: 'Good', tone: 'good' },
  { label: 'Strong', tone: 'success' },
] as const

export const passwordStrengthLabel = (score: number) => STRENGTHS[score]?.label ?? 'Weak'
export const passwordStrengthTone = (score: number) => STRENGTHS[score]?.tone ?? 'danger'
