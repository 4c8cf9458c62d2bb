/** The digits of a mobile number without its country code. Shorter numbers keep all their digits. */
export function lastTenDigits(text: string): string {
  return text.replace(/\D/g, '').slice(-10)
}

/**
 * The digits of a phone field after the user has typed or pasted. An eleventh digit is ignored, so that it does not
 * push out the first. A typed country code or leading 0 is removed once the number is complete.
 */
export function typedPhone(text: string, before: string): string {
  const digits = text.replace(/\D/g, '')
  if (digits.length !== 11 || digits.startsWith('0')) return lastTenDigits(digits)
  if (digits.startsWith('91')) return digits
  return before.length === 10 && digits.startsWith(before) ? before : lastTenDigits(digits)
}

/** Whether two phone numbers are the same, in any notation. A missing number equals no other. */
export const isSamePhone = (one: string | null, other: string | null) =>
  lastTenDigits(one ?? '') !== '' && lastTenDigits(one ?? '') === lastTenDigits(other ?? '')
