import type { UseQueryResult } from '@tanstack/react-query'
import { useListRows } from '../shell/kit/lists/listRows.ts'

const same = (rows: unknown) => rows

type LiveQuery<Row> = Pick<UseQueryResult<Row[]>, 'data' | 'error' | 'isPlaceholderData' | 'refetch'>

/** The rows of a live query, whose data is a plain array. `shown` is the same as in `useListRows`. */
export function useLiveRows<Row, Shown = Row>(query: LiveQuery<Row>, shown = same as (rows: Row[]) => Shown[]) {
  return useListRows({ ...query, data: query.data && { status: 'ready' as const, items: query.data } }, shown)
}
