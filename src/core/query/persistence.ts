import type { Query, QueryClient } from '@tanstack/react-query'
import {
  type Persister,
  type PersistQueryClientOptions,
  persistQueryClientRestore,
  persistQueryClientSave,
} from '@tanstack/react-query-persist-client'
import { hasNoResponse } from '../api/error.ts'
import { signedInUserId } from '../auth/session.ts'
import { namesSecret } from '../secretWords.ts'
import { DAY_MS } from '../timing/durations.ts'
import { isFailedResult } from './result.ts'
import { createSavedQueries } from './savedQueries.ts'

const ADMIN_QUERY_PERSIST_MAX_AGE_MS = 7 * DAY_MS
/** Increase this when the shape of saved results changes, so that older saved caches are discarded. */
const ADMIN_QUERY_CACHE_BUSTER = 2

const adminPersistOptions = {
  maxAge: ADMIN_QUERY_PERSIST_MAX_AGE_MS,
  buster: String(ADMIN_QUERY_CACHE_BUSTER),
  dehydrateOptions: {
    shouldDehydrateQuery: shouldDehydrateAdminQuery,
    shouldDehydrateMutation: () => false,
  },
} satisfies Partial<PersistQueryClientOptions>

/**
 * Whether a result may be saved for a later start. Never secrets, photos of people, or data that is only valid today.
 */
export function shouldDehydrateAdminQuery({
  queryKey,
  state,
  meta,
}: Pick<Query, 'queryKey' | 'state' | 'meta'>): boolean {
  if (!hasGoodData(state) || isFailedResult(state.data) || meta?.isLive) return false
  if (!Array.isArray(queryKey) || queryKey[0] !== 'admin') return false

  const words = queryKey.filter((part) => typeof part === 'string')
  if (namesSecret(words.join(':'))) return false

  const [, , root, view] = queryKey as unknown[]
  if (root === 'notifications') return false
  if (root === 'home' && (view === 'widgets' || view === 'birthdays')) return false
  return !(words.includes('photos') && words.some((word) => ['teachers', 'students', 'drivers'].includes(word)))
}

/** True if the query has loaded its data, even if a later refresh got no answer. */
function hasGoodData({ status, data, error }: Query['state']) {
  return status === 'success' || (data !== undefined && hasNoResponse(error))
}

let kept: { key: string; persister: Persister } | undefined

function getAdminQueryPersister(userId: string): Persister {
  const key = `tavrin.admin.queries.${userId}`
  if (kept?.key !== key) {
    // Only write while the user is signed in: a delayed write or another tab must not restore what the sign-out has
    // deleted.
    const isSignedIn = () => signedInUserId() === userId
    kept = { key, persister: createSavedQueries(key, { isOpen: isSignedIn, maxAge: ADMIN_QUERY_PERSIST_MAX_AGE_MS }) }
  }
  return kept.persister
}

const persistOptionsOf = (queryClient: QueryClient, userId: string) => ({
  ...adminPersistOptions,
  queryClient,
  persister: getAdminQueryPersister(userId),
})

/** Restores this user's saved queries. If that fails, they load from the service. */
export const restoreQueries = (client: QueryClient, userId: string) =>
  persistQueryClientRestore(persistOptionsOf(client, userId)).catch(() => {})

const SAVE_INTERVAL_MS = 1000

/**
 * Saves changes of the cache, at most once a second, because each save checks every result. Returns a function that
 * stops it.
 */
export function keepQueriesSaved(client: QueryClient, userId: string) {
  const options = persistOptionsOf(client, userId)
  let timer: ReturnType<typeof setTimeout> | undefined
  return client.getQueryCache().subscribe(({ type }) => {
    if (type !== 'added' && type !== 'updated' && type !== 'removed') return
    timer ??= setTimeout(() => {
      timer = undefined
      void persistQueryClientSave(options)
    }, SAVE_INTERVAL_MS)
  })
}
