import type { AnyRoute, RegisteredRouter } from '@tanstack/react-router'
import { isDeviceOnline } from '../../core/online.ts'

/** Fetches the code of a page that somebody may open next. `route` is its place in the route table: "/students/$id". */
export async function fetchPageFile(router: RegisteredRouter, route: string) {
  const page = router.routesByPath[route as keyof typeof router.routesByPath] as AnyRoute | undefined
  // Some browsers remember a failure for good.
  if (!page || !isDeviceOnline()) return
  try {
    await router.loadRouteChunk(page)
  } catch {
    // The page says so itself when it cannot be had.
  }
}
