import type { TransportView } from './transportViews.tsx'

/** For links to another tab, with the filters of its list. */
export const toView = (view: TransportView, filters: Record<string, string> = {}) => ({
  to: '/transport' as const,
  search: { ...filters, view },
})
