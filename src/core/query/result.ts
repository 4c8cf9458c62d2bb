import { ApiClientError } from '../api/error.ts'

/** The fields of a loader's result that show a failure. */
interface FailedResult {
  status: 'error' | 'forbidden'
  errorMessage?: unknown
}

export function isFailedResult(value: unknown): value is FailedResult {
  if (typeof value !== 'object' || value === null || !('status' in value)) return false
  return value.status === 'error' || value.status === 'forbidden'
}

/**
 * Marks an answer that lacks some data because a side request failed. It is shown, and loads again at the next visit,
 * so that the missing data does not look empty until the next write.
 */
export interface MaybePartial {
  isPartial?: boolean
}

export const isPartialResult = (value: unknown) =>
  typeof value === 'object' && value !== null && (value as MaybePartial).isPartial === true

/**
 * Returns the result of a loader, or throws an error if the result is a failure, because the query cache recognises
 * only errors.
 */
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
 * Turns a query back into a result for the page, the reverse of `asAdminQueryResult`. After a failed refresh the data
 * stays, except when the user has lost the right to see it.
 */
export function resultOfQuery<Result>({ data, error }: QueryOutcome<Result>): Result | NoResult {
  const isRefused = error instanceof ApiClientError && error.status === 403
  if (data !== undefined && !isRefused) return data
  if (!error) return { status: 'loading', errorMessage: null }
  return { status: isRefused ? 'forbidden' : 'error', errorMessage: error.message }
}
