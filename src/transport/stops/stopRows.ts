import type { Uuid } from '../../core/api/wireTypes.ts'
import { searchFor } from '../../core/format/searchText.ts'
import type { TransportRouteItem, TransportStopItem } from '../../data/transport/transportRoutes.ts'

export interface StopRow extends TransportStopItem {
  routeId: Uuid
  routeName: string
  /** The stop's own radius, or the default. */
  radius: number
}

/** The stops that match the search, grouped by route and in driving order. */
export function stopRows(routes: readonly TransportRouteItem[], defaultRadius: number, typed: string) {
  const isFound = searchFor(typed)
  return routes.flatMap(({ id: routeId, name: routeName, setupStops }) =>
    setupStops
      .filter(({ name, locationLabel }) => isFound([`${routeName} · ${name}`, locationLabel]))
      .map((stop): StopRow => ({ ...stop, routeId, routeName, radius: stop.notificationRadiusM ?? defaultRadius })),
  )
}
