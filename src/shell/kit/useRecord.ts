import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type NoRecord, recordViewOfQuery } from '../../core/listState.ts'

type RecordQuery<Result> = Parameters<typeof recordViewOfQuery<Result>>[1] & { refetch: () => unknown }
type Without<Result> = NoRecord & { [Field in Exclude<keyof Result, keyof NoRecord>]?: undefined }

/**
 * Returns the result of a record's query, or why there is none, for a `RecordState`: `const { parent } =
 * useRecord(query)`.
 */
export function useRecord<Result>(query: RecordQuery<Result>) {
  const view = recordViewOfQuery(useInstituteContext(), query) as Result | Without<Result>
  return { ...view, refetch: query.refetch }
}
