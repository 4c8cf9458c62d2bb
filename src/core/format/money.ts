const rupees = new Intl.NumberFormat('en-IN', { style: 'currency', currency: 'INR', maximumFractionDigits: 0 })

/** Whole rupees in the Indian grouping: "₹12,34,567". */
export function formatInr(amount: number): string {
  return rupees.format(amount)
}
