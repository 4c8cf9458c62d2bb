import type { Uuid } from '../../core/api/wireTypes.ts'
import { searchFor } from '../../core/format/searchText.ts'
import type { TransportRouteItem, TransportStopItem } from '../../data/transport/transportRoutes.ts'

export interface StopRow extends TransportStopItem {
  routeId: Uuid
  routeName: string
  /** Its own, or that of all stops. */
  radius: number
}

/** The stops of all routes that a search finds, each route in the order of its drive. */
export function stopRows(routes: readonly TransportRouteItem[], defaultRadius: number, typed: string) {
  const isFound = searchFor(typed)
  return routes.flatMap(({ id: routeId, name: routeName, setupStops }) =>
    setupStops
      .filter(({ name, locationLabel }) => isFound([`${routeName} · ${name}`, locationLabel]))
      .map((stop): StopRow => ({ ...stop, routeId, routeName, radius: stop.notificationRadiusM ?? defaultRadius })),
  )
}
