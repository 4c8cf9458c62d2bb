let rupees: Intl.NumberFormat | undefined

/** Whole rupees in the Indian grouping: "₹12,34,567". */
export function formatInr(amount: number): string {
  // Created on first use, so that it does not slow down the start.
  rupees ??= new Intl.NumberFormat('en-IN', { style: 'currency', currency: 'INR', maximumFractionDigits: 0 })
  return rupees.format(amount)
}

const CRORE = 10_000_000
const LAKH = 100_000

/** "₹1.25 Cr", "₹2.5 L", "₹99,999": for tiles, where a rounded amount is enough. */
export function formatCompactInr(amount: number): string {
  if (amount >= CRORE) return `₹${(amount / CRORE).toFixed(2)} Cr`
  return amount >= LAKH ? `₹${(amount / LAKH).toFixed(1)} L` : formatInr(amount)
}
