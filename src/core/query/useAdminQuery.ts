import { type Query, type QueryClient, queryOptions, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { isUuid } from '../api/ids.ts'
import { hasNewsOffline } from '../offline/waitingClient.ts'
import { isDeviceOnline } from '../online.ts'
import { type AdminQueryKey, sharesSubject } from './keys.ts'
import { OPENED_FRESH_MS } from './modules.ts'
import { asAdminQueryResult } from './result.ts'

/** What a resource's query is made of. A data module gives one such record per query; hook and route table share it. */
export type AdminQuery<Result, Data = Result> = Omit<
  UseQueryOptions<Result, Error, Data, AdminQueryKey>,
  'queryFn' | 'enabled'
> & {
  queryFn?: () => Promise<Result>
  enabled?: boolean
}

/** Old rows stand in for their own that are on the way. Nothing is on the way for a query that is off. */
export const rowsMeanwhile =
  (queryKey: AdminQueryKey, enabled = true) =>
  <Data>(previous: Data | undefined, query?: { queryKey: AdminQueryKey }) =>
    enabled && query && sharesSubject(query.queryKey, queryKey) ? previous : undefined

/** Options for the query cache itself: failed loader results become errors. */
function adminQueryOptions<Result, Data = Result>({ queryFn, enabled, ...options }: AdminQuery<Result, Data>) {
  return queryOptions<Result, Error, Data, AdminQueryKey>({
    placeholderData: rowsMeanwhile(options.queryKey, enabled),
    ...options,
    enabled: unlessPointless(enabled),
    queryFn: queryFn && (async () => asAdminQueryResult(await queryFn())),
  })
}

export function useAdminQuery<Result, Data = Result>(query: AdminQuery<Result, Data>) {
  return useQuery(adminQueryOptions(query))
}

/** The hook of a query. It takes the arguments that the query takes. */
export function adminQueryHook<Given extends unknown[], Result, Data = Result>(
  query: (...given: Given) => AdminQuery<Result, Data>,
) {
  return function useResource(...given: Given) {
    return useAdminQuery(query(...given))
  }
}

/** Starts a page's data together with its code. The page itself shows whatever comes of it. */
export function prefetchAdminQuery<Result, Data = Result>(client: QueryClient, query: AdminQuery<Result, Data>) {
  if (query.enabled !== false) void client.prefetchQuery(adminQueryOptions(query))
}

/** For code outside the screens: an answer of at most this age, which the screens then have as well. */
export async function fetchAdminQuery<Result, Data = Result>(
  client: QueryClient,
  query: AdminQuery<Result, Data>,
  maxAge: number,
): Promise<Result> {
  return client.fetchQuery({ ...adminQueryOptions(query), staleTime: maxAge })
}

/** The query of what an institute has once. `extra` replaces any option: the home page refreshes more often. */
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

/** The query of one record, which is read again whenever it is opened. Nothing is asked for by a malformed id. */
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
 * Without network, rows on the device are worth more than a refresh that fails. They load anew once it is back, or when
 * they are to show a change that waits for it.
 */
export function unlessPointless(enabled = true) {
  return ({ state }: Pick<Query, 'state'>) =>
    enabled && (isDeviceOnline() || state.data === undefined || hasNewsOffline())
}
