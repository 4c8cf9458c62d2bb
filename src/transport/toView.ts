import type { Uuid } from '../core/api/wireTypes.ts'
import type { TransportView } from './transportViews.tsx'

/** Link target of another tab, with the filters of its list. */
export const toView = (view: TransportView, filters: Record<string, string> = {}) => ({
  to: '/transport' as const,
  search: { ...filters, view },
})

/** Link target of one bus, route or trip, shown instead of its list. */
export const toRecord = (view: 'vehicles' | 'routes' | 'trips', id: Uuid, fromList = false) => ({
  ...toView(view, { id }),
  state: { fromList },
})
