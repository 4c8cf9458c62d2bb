/** The digits of a mobile number without its country code. Shorter numbers keep all their digits. */
export function lastTenDigits(text: string): string {
  return text.replace(/\D/g, '').slice(-10)
}
