import type { InstituteContextState, InstituteContextStatus } from './institute/loadContext.ts'
import { type NoResult, type QueryOutcome, resultOfQuery } from './query/result.ts'

/** `demo` is for a mode without the service, which is never switched on. */
type ListViewStatus = 'loading' | 'ready' | 'empty' | 'error' | 'forbidden' | 'needs_institute' | 'demo'

/** What a list or detail screen shows. */
export interface ListViewState<Row> {
  status: ListViewStatus
  items: Row[]
  errorMessage: string | null
  /** The rows belong to the active institute, so they may be shown and changed. */
  rowsValid: boolean
  /** The state comes from the screen's own query, not from the institute. */
  passThrough: boolean
}

export interface ListViewInput<Row> {
  apiMode: boolean
  instituteStatus: InstituteContextStatus
  instituteErrorMessage: string | null
  activeInstituteId: string | null
  /** The institute that the stored rows were loaded for. */
  resolvedForInstituteId: string | null
  storedItems: Row[]
  storedStatus: ListViewStatus
  storedErrorMessage: string | null
}

/**
 * Combines the state of the institute with that of a screen's query. All lists use these rules in this order, so that
 * rows of another institute are never shown as current, and known rows stay while the institute reloads.
 */
export function resolveListView<Row>(input: ListViewInput<Row>): ListViewState<Row> {
  const { instituteStatus, activeInstituteId, resolvedForInstituteId, storedItems, storedStatus } = input
  const without = (status: ListViewStatus, errorMessage: string | null = null): ListViewState<Row> => ({
    status,
    items: [],
    errorMessage,
    rowsValid: false,
    passThrough: false,
  })
  const kept = (status: ListViewStatus): ListViewState<Row> => ({
    status,
    items: storedItems,
    errorMessage: null,
    rowsValid: true,
    passThrough: false,
  })
  const painted = storedStatus === 'loading' || storedStatus === 'error' ? 'ready' : storedStatus
  const hasRows = storedItems.length > 0 && resolvedForInstituteId !== null
  const isSameInstitute = resolvedForInstituteId === activeInstituteId

  if (!input.apiMode) return kept('demo')
  if (instituteStatus === 'loading') return hasRows && isSameInstitute ? kept(painted) : without('loading')
  if (instituteStatus === 'forbidden') return without('forbidden', input.instituteErrorMessage)
  if (instituteStatus === 'error') {
    const mayStay = hasRows && (isSameInstitute || activeInstituteId === null)
    return mayStay ? kept(painted) : without('error', input.instituteErrorMessage)
  }
  if (instituteStatus !== 'ready' || !activeInstituteId) return without('needs_institute')
  if (!isSameInstitute) return without('loading')
  return {
    status: storedStatus,
    items: storedItems,
    errorMessage: input.storedErrorMessage,
    rowsValid: true,
    passThrough: true,
  }
}

interface ListResult<Row> {
  status: ListViewStatus
  items: Row[]
  errorMessage?: string | null
}

/** The state of a screen whose rows come from one query. */
export function listViewOfQuery<Row>(
  institute: InstituteContextState,
  query: QueryOutcome<ListResult<Row>>,
): ListViewState<Row> {
  const result = resultOfQuery(query)
  return resolveListView({
    apiMode: institute.mode === 'api',
    instituteStatus: institute.status,
    instituteErrorMessage: institute.errorMessage,
    activeInstituteId: institute.activeInstituteId,
    // The query's key contains the active institute, so even a failed query belongs to that institute.
    resolvedForInstituteId: result.status === 'loading' ? null : institute.activeInstituteId,
    storedItems: 'items' in result ? result.items : [],
    storedStatus: result.status,
    storedErrorMessage: result.errorMessage ?? null,
  })
}

/** Like `listViewOfQuery`, for a long list that loads page by page. If a page fails, the rows before it stay. */
export function listViewOfPages<Row>(
  institute: InstituteContextState,
  { data, error }: QueryOutcome<{ pages: { items: Row[] }[] }>,
): ListViewState<Row> {
  const items = data?.pages.flatMap((page) => page.items)
  const result = items && { status: items.length > 0 ? ('ready' as const) : ('empty' as const), items }
  return listViewOfQuery(institute, { data: result, error })
}

/** Whether the rows are loaded. A failure must not look like an empty list. */
export const isListKnown = ({ status }: { status: ListViewStatus }) => status === 'ready' || status === 'empty'

/** Placeholder for an unknown number: "…" while it loads, "—" after a failure. */
export const unknownFigure = ({ status }: { status: ListViewStatus }) => (status === 'loading' ? '…' : '—')

export interface NoRecord {
  status: NoResult['status'] | 'needs_institute' | 'empty'
  errorMessage: string | null
}

/** The state of a page about one record: the loader's result, or why there is none. */
export function recordViewOfQuery<Result>(
  { status, errorMessage, activeInstituteId }: InstituteContextState,
  query: QueryOutcome<Result> & { isEnabled: boolean },
): Result | NoRecord {
  if (status === 'loading') return { status, errorMessage: null }
  if (status === 'error' || status === 'forbidden') return { status, errorMessage }
  if (status !== 'ready' || !activeInstituteId) return { status: 'needs_institute', errorMessage: null }
  // The URL contains no valid id, so there is nothing to load.
  if (!query.isEnabled && query.data === undefined) return { status: 'empty', errorMessage: null }
  return resultOfQuery(query)
}

/** Whether screens may offer actions that change data. */
export const resolveWritesEnabled = ({ status, activeInstituteId }: InstituteContextState): boolean =>
  status === 'ready' && Boolean(activeInstituteId)
