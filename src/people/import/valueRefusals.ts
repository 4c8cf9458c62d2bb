import { toUtcDateKey } from '../../core/format/dates.ts'
import { phoneNumberIn } from '../../core/format/phone.ts'
import { importedDay } from './importDates.ts'

/** What offices enter when they do not know a number. */
const DUMMY_PHONE = /^(\d)\1{9}$|^1234567890$/

/** Why the text is not one phone number, or "". */
export function phoneRefusal(header: string, text: string): string {
  const phone = phoneNumberIn(text)
  if (phone && DUMMY_PHONE.test(phone)) return `${header} is not a real number: "${text}".`
  return phone ? '' : `${header} must contain exactly 10 digits${text && `, not "${text}"`}.`
}

/** Why the text is not a valid birth date, or "". */
export function birthDateRefusal(text: string): string {
  const day = importedDay(text)
  if (!text.trim() || (day && day <= toUtcDateKey())) return ''
  return day
    ? `date_of_birth is in the future: "${text}".`
    : `date_of_birth must be a real date (prefer YYYY-MM-DD), not "${text}".`
}

/** Joins the distinct words: "Female, Male or Other". */
export function listed(words: readonly string[]): string {
  const distinct = [...new Set(words)]
  return [distinct.slice(0, -1).join(', '), distinct.at(-1)].filter(Boolean).join(' or ')
}
