import type { InstituteContextState, InstituteContextStatus } from './institute/loadContext.ts'
import { type NoResult, type QueryOutcome, resultOfQuery } from './query/result.ts'

/** `demo` belongs to a mode without the service, which nothing switches on. */
type ListViewStatus = 'loading' | 'ready' | 'empty' | 'error' | 'forbidden' | 'needs_institute' | 'demo'

/** What a list or detail screen shows. */
export interface ListViewState<Row> {
  status: ListViewStatus
  items: Row[]
  errorMessage: string | null
  /** The rows belong to the active institute: they may be shown and acted on. */
  rowsValid: boolean
  /** The screen's own load decided, not the institute. */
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
 * Joins the state of the institute with that of a screen's own load. Every list goes by these rules, in this order, so
 * that rows of another institute never pass as current and known rows stay while the institute is read again.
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
    // The answer lies under the key of the active institute, a failure too.
    resolvedForInstituteId: result.status === 'loading' ? null : institute.activeInstituteId,
    storedItems: 'items' in result ? result.items : [],
    storedStatus: result.status,
    storedErrorMessage: result.errorMessage ?? null,
  })
}

/** The same for a long list that arrives page by page. A page that fails takes away none of the rows before it. */
export function listViewOfPages<Row>(
  institute: InstituteContextState,
  { data, error }: QueryOutcome<{ pages: { items: Row[] }[] }>,
): ListViewState<Row> {
  const items = data?.pages.flatMap((page) => page.items)
  const result = items && { status: items.length > 0 ? ('ready' as const) : ('empty' as const), items }
  return listViewOfQuery(institute, { data: result, error })
}

/** Whether the service has told the rows. A failure must not pass for an empty school. */
export const isListKnown = ({ status }: { status: ListViewStatus }) => status === 'ready' || status === 'empty'

/** Stands for a figure that is not known: after a failure nobody should wait for it. */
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
  // The address names nothing that could be asked for.
  if (!query.isEnabled && query.data === undefined) return { status: 'empty', errorMessage: null }
  return resultOfQuery(query)
}

/** Without it a screen offers no action that writes. */
export const resolveWritesEnabled = ({ status, activeInstituteId }: InstituteContextState): boolean =>
  status === 'ready' && Boolean(activeInstituteId)
