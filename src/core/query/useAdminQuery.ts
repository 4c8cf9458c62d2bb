import { type Query, type QueryClient, queryOptions, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { isUuid } from '../api/ids.ts'
import { hasOfflineChanges } from '../offline/waitingClient.ts'
import { isDeviceOnline } from '../online.ts'
import { type AdminQueryKey, sharesSubject } from './keys.ts'
import { OPENED_FRESH_MS } from './modules.ts'
import { asAdminQueryResult } from './result.ts'

/**
 * The options of a resource's query. A data module exports one function per query, which the hook and the route table
 * share.
 */
export type AdminQuery<Result, Data = Result> = Omit<
  UseQueryOptions<Result, Error, Data, AdminQueryKey>,
  'queryFn' | 'enabled'
> & {
  queryFn?: () => Promise<Result>
  enabled?: boolean
}

/**
 * Returns a function for `placeholderData`, which shows the previous rows of the same list while new ones load. A
 * disabled query shows none, because it loads nothing.
 */
export const keepPreviousRows =
  (queryKey: AdminQueryKey, enabled = true) =>
  <Data>(previous: Data | undefined, query?: { queryKey: AdminQueryKey }) =>
    enabled && query && sharesSubject(query.queryKey, queryKey) ? previous : undefined

/** Returns the options for the query library. Their `queryFn` throws an error when the loader returns a failure. */
function adminQueryOptions<Result, Data = Result>({ queryFn, enabled, ...options }: AdminQuery<Result, Data>) {
  return queryOptions<Result, Error, Data, AdminQueryKey>({
    placeholderData: keepPreviousRows(options.queryKey, enabled),
    ...options,
    enabled: enabledIfUseful(enabled),
    queryFn: queryFn && (async () => asAdminQueryResult(await queryFn())),
  })
}

export function useAdminQuery<Result, Data = Result>(query: AdminQuery<Result, Data>) {
  return useQuery(adminQueryOptions(query))
}

/** Makes the hook of a query, with the same arguments. */
export function adminQueryHook<Given extends unknown[], Result, Data = Result>(
  query: (...given: Given) => AdminQuery<Result, Data>,
) {
  return function useResource(...given: Given) {
    return useAdminQuery(query(...given))
  }
}

/** Loads a page's data while its code loads. Errors are left to the page. */
export function prefetchAdminQuery<Result, Data = Result>(client: QueryClient, query: AdminQuery<Result, Data>) {
  if (query.enabled !== false) void client.prefetchQuery(adminQueryOptions(query))
}

/** For code outside components: returns an answer that is at most `maxAge` old, and stores it in the query cache. */
export async function fetchAdminQuery<Result, Data = Result>(
  client: QueryClient,
  query: AdminQuery<Result, Data>,
  maxAge: number,
): Promise<Result> {
  return client.fetchQuery({ ...adminQueryOptions(query), staleTime: maxAge })
}

/**
 * A query for data that exists once per institute. `extra` overrides any option: the home page, for example, refreshes
 * more often.
 */
export const instituteQuery =
  <Result>(
    keyOf: (instituteId: string | null) => AdminQueryKey,
    load: (instituteId: string | null) => Promise<Result>,
    options?: Partial<AdminQuery<Result>>,
  ) =>
  (instituteId: string | null, enabled = true, extra?: Partial<AdminQuery<Result>>): AdminQuery<Result> => ({
    queryKey: keyOf(instituteId),
    queryFn: () => load(instituteId),
    enabled: instituteEnabled(instituteId, enabled),
    ...options,
    ...extra,
  })

/**
 * A query for one record, which loads again when it is opened and its data is older than `OPENED_FRESH_MS`. Disabled
 * for an invalid id.
 */
export const recordQuery =
  <Result>(
    keyOf: (instituteId: string | null, id: string | null) => AdminQueryKey,
    load: (id: string | null, instituteId: string | null) => Promise<Result>,
  ) =>
  (instituteId: string | null, id: string | null, enabled = true): AdminQuery<Result> => ({
    queryKey: keyOf(instituteId, id),
    queryFn: () => load(id, instituteId),
    enabled: instituteEnabled(instituteId, enabled) && isUuid(id),
    staleTime: OPENED_FRESH_MS,
  })

export function instituteEnabled(instituteId: string | null | undefined, enabled = true): boolean {
  return enabled && isUuid(instituteId)
}

/**
 * Returns a function for `enabled`. Offline, it disables a query that has data, because a refetch would only fail. The
 * query stays enabled when a waiting change has to be shown.
 */
export function enabledIfUseful(enabled = true) {
  return ({ state }: Pick<Query, 'state'>) =>
    enabled && (isDeviceOnline() || state.data === undefined || hasOfflineChanges())
}
