import { ApiClientError } from '../api/error.ts'

/** The part of a loader's result that tells whether it failed. */
interface FailedResult {
  status: 'error' | 'forbidden'
  errorMessage?: unknown
}

export function isFailedResult(value: unknown): value is FailedResult {
  if (typeof value !== 'object' || value === null || !('status' in value)) return false
  return value.status === 'error' || value.status === 'forbidden'
}

/**
 * Marks an answer that lacks what a side request should have brought. It shows, and is read again at the next visit: a
 * failure must not pass for nothing until somebody writes.
 */
export interface MaybePartial {
  isPartial?: boolean
}

export const isPartialResult = (value: unknown) =>
  typeof value === 'object' && value !== null && (value as MaybePartial).isPartial === true

/** Loaders never reject. The query cache needs a rejection to tell a failure from data. */
export function asAdminQueryResult<Result>(result: Result): Result {
  if (!isFailedResult(result)) return result
  const { status, errorMessage } = result as FailedResult
  const given = typeof errorMessage === 'string' ? errorMessage.trim() : ''
  if (status === 'forbidden') {
    throw new ApiClientError({ status: 403, code: 'FORBIDDEN', message: given || 'Access denied' })
  }
  if (/authentication required|invalid or expired/i.test(given)) {
    throw new ApiClientError({ status: 401, code: 'UNAUTHENTICATED', message: given })
  }
  throw new ApiClientError({ status: 0, code: 'NETWORK_ERROR', message: given || 'Request failed' })
}

export interface QueryOutcome<Result> {
  data: Result | undefined
  error: Error | null
}

/** Why a query has no data. */
export interface NoResult {
  status: 'loading' | 'forbidden' | 'error'
  errorMessage: string | null
}

/**
 * What a page reads from a query, the reverse of `asAdminQueryResult`. A failed refresh leaves the data in place, but
 * who has lost the right to it sees it no longer.
 */
export function resultOfQuery<Result>({ data, error }: QueryOutcome<Result>): Result | NoResult {
  const isRefused = error instanceof ApiClientError && error.status === 403
  if (data !== undefined && !isRefused) return data
  if (!error) return { status: 'loading', errorMessage: null }
  return { status: isRefused ? 'forbidden' : 'error', errorMessage: error.message }
}
