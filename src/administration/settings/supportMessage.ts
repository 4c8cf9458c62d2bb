import { SUPPORT_EMAIL } from '../../core/supportContact.ts'

export interface SupportMessage {
  name: string
  email: string
  subject: string
  message: string
}

const FEWEST_LETTERS = 10

export function supportMessageRefusal({ name, email, subject, message }: SupportMessage): string | null {
  const isComplete = name.trim() && email.trim() && subject.trim() && message.trim().length >= FEWEST_LETTERS
  return isComplete ? null : `Fill name, email, subject, and a message of at least ${FEWEST_LETTERS} characters.`
}

/** Link that opens the message in the device's mail program. */
export function supportMailLink({ name, email, subject, message }: SupportMessage): string {
  const body = [`Name: ${name.trim()}`, `Email: ${email.trim()}`, '', message.trim()].join('\n')
  return `mailto:${SUPPORT_EMAIL}?subject=${encodeURIComponent(subject.trim())}&body=${encodeURIComponent(body)}`
}
