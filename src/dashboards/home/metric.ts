import type { QueryOutcome } from '../../core/query/result.ts'
import { httpStatusOf } from '../../data/loading.ts'

/** A figure with its loading state. Unknown is not the same as 0. */
export type HomeMetric =
  | { state: 'loading' }
  | { state: 'ready'; value: number | string }
  | { state: 'unavailable'; reason: string }
  | { state: 'error'; message: string }

const NOT_YET = 'This summary is not available yet.'
const NOT_YOURS = 'This summary is not available for your access level.'
const FAILED = 'Could not load this summary.'

/**
 * Creates a figure from a query result. When `valueOf` returns null, the figure is unavailable with the reason
 * `missing`.
 */
export function metricOf<Result>(
  { data, error }: QueryOutcome<Result>,
  valueOf: (result: Result) => number | string | null | undefined,
  missing = NOT_YET,
): HomeMetric {
  if (data !== undefined) {
    const value = valueOf(data) ?? null
    return value === null ? { state: 'unavailable', reason: missing } : { state: 'ready', value }
  }
  if (!error) return { state: 'loading' }
  if (httpStatusOf(error) === 403) return { state: 'unavailable', reason: NOT_YOURS }
  return { state: 'error', message: error.message.trim() || FAILED }
}
