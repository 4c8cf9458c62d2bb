/** Whether a path is the route itself or below it. The home route "/" contains only itself. */
export const isWithinRoute = (path: string, route: string) =>
  path.startsWith(route) && (path.length === route.length || path[route.length] === '/')

/** The longest route that contains the path: /students/import/7 belongs to /students/import, not to /students. */
export function nearestRoute<Route extends string>(path: string, routes: Iterable<Route>): Route | undefined {
  let nearest: Route | undefined
  for (const route of routes) {
    if (isWithinRoute(path, route) && route.length > (nearest?.length ?? 0)) nearest = route
  }
  return nearest
}
