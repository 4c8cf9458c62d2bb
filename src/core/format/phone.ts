/** The digits of a mobile number without its country code. Shorter numbers keep all their digits. */
export function lastTenDigits(text: string): string {
  return text.replace(/\D/g, '').slice(-10)
}

/**
 * The digits that a field holds after somebody has typed or pasted. An eleventh digit at the end is left out: it must
 * not push out the first one. Only a country code or a leading 0, typed digit by digit, goes once the number is whole.
 */
export function typedPhone(text: string, before: string): string {
  const digits = text.replace(/\D/g, '')
  if (digits.length !== 11 || digits.startsWith('0')) return lastTenDigits(digits)
  if (digits.startsWith('91')) return digits
  return before.length === 10 && digits.startsWith(before) ? before : lastTenDigits(digits)
}

/** However the two are written. A missing number is like no other. */
export const isSamePhone = (one: string | null, other: string | null) =>
  lastTenDigits(one ?? '') !== '' && lastTenDigits(one ?? '') === lastTenDigits(other ?? '')
