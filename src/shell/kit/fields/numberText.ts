import { withUsualDigits } from '../../../core/format/digits.ts'
import { formatNumber } from '../../../core/format/numbers.ts'

export interface NumberLimits {
  min: number
  max: number
  /** Highest number of decimal places. */
  decimals: number
}

const AMOUNT = /^(?:₹|rs\.?|inr)?\s*(-?)(\d+|\d{1,3}(?:,\d{2,3})*,\d{3})?(\.\d*)?\s*(?:\/-)?$/i

/**
 * Returns the number in a typed or pasted text, such as "1,25,000", "₹ 500" or "500/-". Null if the text is not a
 * number. A percentage is not one either: "50%" of a fee is not ₹50.
 */
export function parseNumberText(text: string): number | null {
  const [, sign = '', whole = '', fraction = ''] = AMOUNT.exec(withUsualDigits(text).trim()) ?? []
  const digits = whole.replaceAll(',', '') + fraction
  return /\d/.test(digits) ? Number(sign + digits) : null
}

/** Returns why a typed text is not a valid number, or "" if it is valid or empty. */
export function numberProblem(text: string, { min, max, decimals }: NumberLimits): string {
  if (!text.trim()) return ''
  const value = parseNumberText(text)
  if (value === null && text.includes('%')) return 'Enter a number, not %'
  if (value === null) return max < 1500 ? 'Enter a number' : 'Enter a number such as 1500'
  if (value < min) return `Enter ${formatNumber(min, decimals)} or more`
  if (value > max) return `Enter ${formatNumber(max, decimals)} or less`
  if (Number(value.toFixed(decimals)) === value) return ''
  return decimals === 0 ? 'Enter a whole number' : `Enter at most ${decimals} decimal places`
}
