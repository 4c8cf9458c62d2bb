import { matchQuery, type Query, type QueryClient } from '@tanstack/react-query'
import { createStore } from '../store.ts'
import { type AdminQueryKey, type AdminQueryRoot, adminInstitutePrefix, adminScopePrefix } from './keys.ts'
import { invalidateAdminInstituteCache } from './memoryCache.ts'
import { showsChanges } from './modules.ts'
import { tellOtherTabs } from './otherTabs.ts'
import { getAdminQueryClient } from './sharedClient.ts'

/** What a write has changed. "students" also means each single student. */
export interface Changes {
  instituteId: string
  changes: readonly AdminQueryRoot[]
}

/**
 * Cached directories of names. They take many requests to load, so they are cleared only when their names may have
 * changed.
 */
const DIRECTORIES = new Set<string>(['students', 'teachers'] satisfies AdminQueryRoot[])

const lastChange = createStore<Changes>({ instituteId: '', changes: [] })
/** Calls back after each change. For code that counts records without a query. */
export const subscribeChanges = lastChange.subscribe

/**
 * Refetches all queries that show the changed records, in this tab and others. `shownIn` is the key of lists that
 * already show the change: they are refetched only when they are opened again. Resolves when the data is loaded, so a
 * dialog can stay busy until then.
 */
export function refreshChanged(client: QueryClient, changed: Changes, shownIn?: AdminQueryKey) {
  tellOtherTabs(changed)
  return readChangedAgain(client, changed, shownIn)
}

export async function readChangedAgain(
  client: QueryClient,
  { instituteId, changes }: Changes,
  shownIn?: AdminQueryKey,
) {
  invalidateAdminInstituteCache(
    instituteId,
    (area) => !DIRECTORIES.has(area) || showsChanges(['admin', instituteId, area], changes),
  )
  lastChange.set({ instituteId, changes })
  const isMeant = ({ queryKey }: Query) =>
    queryKey[1] === instituteId && showsChanges(queryKey as unknown as AdminQueryKey, changes)
  const isShown = (query: Query) => shownIn !== undefined && matchQuery({ queryKey: shownIn }, query)
  const firstReads = client.getQueryCache().findAll({
    fetchStatus: 'fetching',
    predicate: (query) => query.state.data === undefined && isMeant(query),
  })
  if (shownIn)
    void client.invalidateQueries({ predicate: (query) => isMeant(query) && isShown(query), refetchType: 'none' })
  await client.invalidateQueries({ predicate: (query) => isMeant(query) && !isShown(query) })
  if (firstReads.length === 0) return
  // These queries were loading for the first time when the change was made. Their answer may be older than the change,
  // so load them again.
  await Promise.allSettled(firstReads.map(async ({ promise }) => promise))
  await client.invalidateQueries({ predicate: (query) => firstReads.includes(query) })
}

/**
 * Call when some data could not be loaded. Marks the results of all queries that are loading now as stale: they are
 * shown, and load again when they are next opened.
 */
export async function readAgainWhenOpened() {
  const client = getAdminQueryClient()
  const running = client?.getQueryCache().findAll({ fetchStatus: 'fetching' }) ?? []
  await Promise.allSettled(running.map(async ({ promise }) => promise))
  await client?.invalidateQueries({ predicate: (query) => running.includes(query), refetchType: 'none' })
}

/** Refetches data that was loaded while the device's clock was ahead. It would count as fresh until that time comes. */
export const readFutureAgain = (client: QueryClient) =>
  client.invalidateQueries({ predicate: ({ state }) => state.dataUpdatedAt > Date.now() }, { cancelRefetch: false })

export function removeAdminInstituteQueries(client: QueryClient, instituteId: string) {
  client.removeQueries({ queryKey: adminInstitutePrefix(instituteId) })
}

/**
 * Refetches what is on screen, except signed file URLs and lists that load page by page. Resolves when that is done.
 */
export function invalidateAdminSoftRefresh(client: QueryClient, instituteId?: string | null) {
  const institute = instituteId?.trim()
  return client.invalidateQueries({
    queryKey: institute ? adminInstitutePrefix(institute) : adminScopePrefix(),
    refetchType: 'active',
    predicate: ({ queryKey }) => !queryKey.some(isLeftAlone),
  })
}

function isLeftAlone(part: unknown) {
  return typeof part === 'string' && (part === 'infinite' || part.toLowerCase().includes('signed-url'))
}
