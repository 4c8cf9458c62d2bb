import { onlineManager, QueryClient } from '@tanstack/react-query'
import { ApiClientError } from '../api/error.ts'
import { isDeviceOnline } from '../online.ts'
import { DAY_MS } from '../timing/durations.ts'
import type { AdminQueryKey } from './keys.ts'
import { freshMsOf } from './modules.ts'
import { isFailedResult, isPartialResult } from './result.ts'
import { getAdminQueryClient, shareAdminQueryClient } from './sharedClient.ts'

const ADMIN_QUERY_GC_TIME_MS = 7 * DAY_MS

let followsNetwork = false

export function createAdminQueryClient(): QueryClient {
  const client = new QueryClient({
    defaultOptions: {
      queries: {
        staleTime: ({ queryKey, state }) =>
          isPartialResult(state.data) ? 0 : freshMsOf(queryKey as unknown as AdminQueryKey),
        gcTime: ADMIN_QUERY_GC_TIME_MS,
        // Try once even when offline, because the browser may be wrong about the network.
        networkMode: 'offlineFirst',
        refetchOnWindowFocus: false,
        retry: shouldRetryQuery,
        retryDelay: queryRetryDelay,
      },
      mutations: { networkMode: 'offlineFirst', retry: false },
    },
  })
  shareAdminQueryClient(client)
  // Tell the query library whether the device is online. Otherwise, after a start without network, it would not notice
  // when the network is back.
  onlineManager.setOnline(isDeviceOnline())
  if (!followsNetwork && typeof window !== 'undefined') {
    followsNetwork = true
    window.addEventListener('online', retryFailedQueries)
  }
  return client
}

/** The application's only query client, created at the first sign-in. */
export const adminQueryClient = () => getAdminQueryClient() ?? createAdminQueryClient()

/** Whether to load a failed query again. `failures` is 0 after the first failure. */
export function shouldRetryQuery(failures: number, error: unknown): boolean {
  if (!isDeviceOnline()) return false
  if (error instanceof ApiClientError && error.status === 403) return false
  return failures < 1
}

export function queryRetryDelay(failures: number, error: unknown): number {
  // The session may have been renewed in the meantime, so a short delay is enough.
  if (error instanceof ApiClientError && error.status === 401) return 350
  return Math.min(800 * 2 ** failures, 3000)
}

function retryFailedQueries() {
  void getAdminQueryClient()?.invalidateQueries(
    { predicate: ({ state }) => state.status === 'error' || isFailedResult(state.data) },
    { cancelRefetch: false },
  )
}
