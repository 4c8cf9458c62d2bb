/** Labels and colours for good and bad rates. */
const BANDS = {
  good: { label: 'On track', tone: 'success', color: 'var(--tv-success-text)', fill: 'var(--tv-chart-2)' },
  watch: { label: 'Watch', tone: 'warning', color: 'var(--tv-warning-text)', fill: 'var(--tv-chart-4)' },
  critical: { label: 'Critical', tone: 'danger', color: 'var(--tv-danger-text)', fill: 'var(--tv-danger)' },
} as const

export type Band = keyof typeof BANDS

/**
 * Both limits are inclusive lower bounds.
 */
export const GOOD_RATE = 90
export const CRITICAL_RATE = 80

export function bandOf(rate: number) {
  // The higher limit must be tested first: 90 is good, 89 is watch, 80 is still watch and 79 is
  // critical.
  const name: Band = rate >= GOOD_RATE ? 'good' : rate >= CRITICAL_RATE ? 'watch' : 'critical'
  return { name, ...BANDS[name] }
}
