import type { FeesView } from '../feeViews.ts'

/** For links to another tab: the chosen year stays. */
export const toView = (view: FeesView) => ({
  to: '/fees' as const,
  search: (current: object) => ({ ...current, view }),
})
