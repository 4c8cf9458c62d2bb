/** The digits of a mobile number without its country code. Shorter numbers keep all their digits. */
export function lastTenDigits(text: string): string {
  return text.replace(/\D/g, '').slice(-10)
}

/** However the two are written. A missing number is like no other. */
export const isSamePhone = (one: string | null, other: string | null) =>
  lastTenDigits(one ?? '') !== '' && lastTenDigits(one ?? '') === lastTenDigits(other ?? '')
