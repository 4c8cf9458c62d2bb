/** By decimal places. Each is built at its first use, which takes the browser long. */
const formats: Intl.NumberFormat[] = []

/** "1,25,000". A fraction shows all the places that are asked for: "500.50", but "500". Unasked, it shows one. */
export function formatNumber(value: number, decimals = Number.isInteger(value) ? 0 : 1): string {
  if (Number.isInteger(value) && Math.abs(value) < 1000) return String(value)
  formats[decimals] ??= new Intl.NumberFormat('en-IN', {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
    trailingZeroDisplay: 'stripIfInteger',
  })
  return formats[decimals].format(value)
}
