import { withUsualDigits } from './digits.ts'

const SEPARATORS = /[\s().\p{Pd}\p{Cf}]/gu

/**
 * The ten digits of a text that is one mobile number, with or without 0, 91, +91 or 0091 before them. Null for any
 * other text, such as two numbers or a number with a digit too many, because it could be meant in several ways. The ten
 * digits never begin with 0, so "0984501234" lacks a digit.
 */
export function phoneNumberIn(text: string): string | null {
  return /^(?:0|\+?91|0091)?([1-9]\d{9})$/.exec(withUsualDigits(text).replace(SEPARATORS, ''))?.[1] ?? null
}

/** The digits of a mobile number without its country code. Shorter numbers keep all their digits. */
export function lastTenDigits(text: string): string {
  return withUsualDigits(text).replace(/\D/g, '').slice(-10)
}

/**
 * The value of a phone field after the user has typed or pasted: the ten digits, or the text as it stands while it is
 * not one number. An eleventh digit typed at the end is ignored, unless the number may begin with the country code.
 * A leading 0 is dropped at once, so that the user sees how many digits are still missing.
 */
export function typedPhone(text: string, before: string): string {
  const isDigitTooMany = /^\d{11}$/.test(withUsualDigits(text)) && text.startsWith(before) && before.length === 10
  return (
    phoneNumberIn(text) ?? (isDigitTooMany && !text.startsWith('91') ? before : text.trim().replace(/^0+(?=\d*$)/, ''))
  )
}

/** Whether two phone numbers are the same, in any notation. A missing number equals no other. */
export const isSamePhone = (one: string | null, other: string | null) =>
  lastTenDigits(one ?? '') !== '' && lastTenDigits(one ?? '') === lastTenDigits(other ?? '')
