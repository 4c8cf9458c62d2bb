import type { AnyRoute, RegisteredRouter } from '@tanstack/react-router'
import { isDeviceOnline } from '../../core/online.ts'

/** Preloads the code of a page that the user may open next. `route` is its path in the route table: "/students/$id". */
export async function fetchPageFile(router: RegisteredRouter, route: string) {
  const page = router.routesByPath[route as keyof typeof router.routesByPath] as AnyRoute | undefined
  // Don't preload while offline, because some browsers remember a failed import for good.
  if (!page || !isDeviceOnline()) return
  try {
    await router.loadRouteChunk(page)
  } catch {
    // Ignore the error: the page shows it when it is opened.
  }
}
