/** The tabs of a page, stored in the URL as `view`. The first one is the default. */
export type RouteViewConfig<View extends string = string> = {
  views: readonly View[]
  defaultView: View
  /** Names used in older links, with the view that replaces each. */
  aliases?: Readonly<Record<string, View>>
}

/**
 * The `const` type parameter keeps the names as literals, so an alias that leads to a view outside
 * the list does not compile. The tuple type demands at least one view, so `views[0]` exists.
 */
function viewConfig<const Views extends readonly [string, ...string[]]>(
  views: Views,
  aliases?: Readonly<Record<string, Views[number]>>,
): RouteViewConfig<Views[number]> {
  return { views, defaultView: views[0], aliases }
}

export const TRANSPORT_VIEW_CONFIG = viewConfig(
  [
    'dashboard',
    'vehicles',
    'drivers',
    'stops',
    'routes',
    'students',
    'reviews',
    'trips',
    'attendance',
    'emergencies',
    'analytics',
    'settings',
  ],
  {
    assignments: 'students',
    reports: 'analytics',
    sos: 'emergencies',
    emergency: 'emergencies',
    pending: 'reviews',
    approvals: 'reviews',
    boarding: 'attendance',
  },
)

export const FEES_VIEW_CONFIG = viewConfig(['overview', 'class-fees', 'transport', 'extra', 'publish', 'students'], {
  initialize: 'class-fees',
  sections: 'students',
})

/**
 * Without aliases, every name outside this list opens 'years'.
 */
export const ACADEMIC_MANAGEMENT_VIEW_CONFIG = viewConfig([
  'years',
  'promotion',
  'graduation',
  'retention',
  'transfers',
  'status',
  'settings',
])

export const ATTENDANCE_VIEW_CONFIG = viewConfig(['monitor', 'reports', 'analytics'])

/**
 * Aliases belong to one page: 'settings' leads to 'templates' here but is a view of its own for
 * transport.
 */
export const DOCUMENTS_VIEW_CONFIG = viewConfig(['templates', 'published'], {
  overview: 'templates',
  dashboard: 'templates',
  official: 'templates',
  generate: 'templates',
  requests: 'templates',
  packages: 'templates',
  signatures: 'templates',
  categories: 'templates',
  settings: 'templates',
  'student-docs': 'published',
  archive: 'published',
  generated: 'published',
})

export const CERTIFICATES_VIEW_CONFIG = viewConfig(['templates', 'published'], {
  overview: 'templates',
  catalog: 'templates',
  issue: 'templates',
  generate: 'templates',
  issued: 'published',
  history: 'published',
  verify: 'published',
})

/**
 * Aliases are tried before views, so an alias that has the name of a view would win. For
 * transport, 'sos' gives 'emergencies'.
 */
export function resolveSearchView<View extends string>(value: unknown, config: RouteViewConfig<View>): View {
  const wanted = typeof value === 'string' ? value : ''
  // `hasOwn`, because "constructor" in the URL is not an alias.
  if (config.aliases && Object.hasOwn(config.aliases, wanted)) return config.aliases[wanted] ?? config.defaultView
  // The comparison is exact: 'Trips' is not 'trips', so transport opens 'dashboard'. `find`
  // returns the entry with its type `View`, which needs no cast.
  return config.views.find((view) => view === wanted) ?? config.defaultView
}

/**
 * Only `view` is in the result; other search parameters are left out.
 */
export function viewSearch<View extends string>(search: Record<string, unknown>, config: RouteViewConfig<View>) {
  return { view: resolveSearchView(search.view, config) }
}
