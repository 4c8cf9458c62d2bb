import type { QueryOutcome } from '../../core/query/result.ts'
import { httpStatusOf } from '../../data/loading.ts'

/** One figure. Not to know it is something else than 0. */
export type HomeMetric =
  | { state: 'loading' }
  | { state: 'ready'; value: number | string }
  | { state: 'unavailable'; reason: string }
  | { state: 'error'; message: string }

const NOT_YET = 'This summary is not available yet.'
const NOT_YOURS = 'This summary is not available for your access level.'
const FAILED = 'Could not load this summary.'

/** A figure out of a query's answer. `valueOf` gives null for what the answer does not tell, for the reason `missing`. */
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
