/** Formatters by number of decimal places. Created on first use, because that is slow. */
const formats: Intl.NumberFormat[] = []

/** "1,25,000". Whole numbers show no decimals; fractions show all `decimals`, by default one: "500.50", but "500". */
export function formatNumber(value: number, decimals = Number.isInteger(value) ? 0 : 1): string {
  if (Number.isInteger(value) && Math.abs(value) < 1000) return String(value)
  formats[decimals] ??= new Intl.NumberFormat('en-IN', {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
    trailingZeroDisplay: 'stripIfInteger',
  })
  return formats[decimals].format(value)
}
