/** Whether a path is the route's own page or lies below it. The home route "/" holds only itself. */
export const isWithinRoute = (path: string, route: string) =>
  path.startsWith(route) && (path.length === route.length || path[route.length] === '/')

/** The route nearest to the path: /students/import/7 belongs to /students/import before /students. */
export function nearestRoute<Route extends string>(path: string, routes: Iterable<Route>): Route | undefined {
  let nearest: Route | undefined
  for (const route of routes) {
    if (isWithinRoute(path, route) && route.length > (nearest?.length ?? 0)) nearest = route
  }
  return nearest
}
