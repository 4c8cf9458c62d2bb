import type { Uuid } from '../core/api/wireTypes.ts'
import type { TransportView } from './transportViews.tsx'

/** For links to another tab, with the filters of its list. */
export const toView = (view: TransportView, filters: Record<string, string> = {}) => ({
  to: '/transport' as const,
  search: { ...filters, view },
})

/** One bus, route or trip, which takes the place of its list. */
export const toRecord = (view: 'vehicles' | 'routes' | 'trips', id: Uuid, fromList = false) => ({
  ...toView(view, { id }),
  state: { fromList },
})
