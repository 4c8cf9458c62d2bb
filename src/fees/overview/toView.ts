import type { FeesView } from '../feeViews.ts'

/** Link to another tab that keeps the chosen year. */
export const toView = (view: FeesView) => ({
  to: '/fees' as const,
  search: (current: object) => ({ ...current, view }),
})
