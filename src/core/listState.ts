import { ApiClientError } from './api/error.ts'
import type { InstituteContextState, InstituteContextStatus } from './institute/loadContext.ts'

/** `demo` belongs to a mode without the service, which nothing switches on. */
export type ListViewStatus = 'loading' | 'ready' | 'empty' | 'error' | 'forbidden' | 'needs_institute' | 'demo'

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

/** The part of a query's state that decides about a list. */
export interface ListQuery<Row> {
  data: { status: ListViewStatus; items: Row[]; errorMessage?: string | null } | undefined
  error: Error | null
}

/** The state of a screen whose rows come from one query. A failed refresh leaves the rows that are there. */
export function listViewOfQuery<Row>(
  institute: InstituteContextState,
  { data, error }: ListQuery<Row>,
): ListViewState<Row> {
  const hasAnswer = data !== undefined || error !== null
  return resolveListView({
    apiMode: institute.mode === 'api',
    instituteStatus: institute.status,
    instituteErrorMessage: institute.errorMessage,
    activeInstituteId: institute.activeInstituteId,
    resolvedForInstituteId: hasAnswer ? institute.activeInstituteId : null,
    storedItems: data?.items ?? [],
    storedStatus: data?.status ?? failureStatus(error),
    storedErrorMessage: data ? (data.errorMessage ?? null) : (error?.message ?? null),
  })
}

function failureStatus(error: Error | null): ListViewStatus {
  if (!error) return 'loading'
  return error instanceof ApiClientError && error.status === 403 ? 'forbidden' : 'error'
}

interface ListRequest {
  cancelled: boolean
  activeInstituteId: string | null
  requestInstituteId: string | null
  requestKey: string
  activeKey: string
}

/** Whether an answer is still the one that the screen waits for. */
export function isCurrentListRequest(request: ListRequest): boolean {
  if (request.cancelled || !request.activeInstituteId) return false
  return request.requestInstituteId === request.activeInstituteId && request.requestKey === request.activeKey
}

/** Without it a screen offers no action that writes. */
export function resolveWritesEnabled(
  _apiMode: boolean,
  { status, activeInstituteId }: Pick<InstituteContextState, 'status' | 'activeInstituteId'>,
): boolean {
  return status === 'ready' && Boolean(activeInstituteId)
}
