import { matchQuery, type Query, type QueryClient } from '@tanstack/react-query'
import { createStore } from '../store.ts'
import { type AdminQueryKey, type AdminQueryRoot, adminInstitutePrefix, adminScopePrefix } from './keys.ts'
import { invalidateAdminInstituteCache } from './memoryCache.ts'
import { showsChanges } from './modules.ts'
import { tellOtherTabs } from './otherTabs.ts'
import { getAdminQueryClient } from './sharedClient.ts'

/** What a write has changed: "students" also stands for each single student. */
export interface Changes {
  instituteId: string
  changes: readonly AdminQueryRoot[]
}

/** Everybody's names take many requests. They outlast what changes none of them. */
const DIRECTORIES = new Set<string>(['students', 'teachers'] satisfies AdminQueryRoot[])

const lastChange = createStore<Changes>({ instituteId: '', changes: [] })
/** For what counts records by itself, beside the queries. */
export const subscribeChanges = lastChange.subscribe

/**
 * After a write: whatever shows it is read again, here and in other tabs. `shownIn` is the key of lists that show it
 * already: they are read when they are opened again. Await it, and a dialog stays busy until then.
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
  // Their answer was on its way before the change, but the query library takes it for the new one.
  await Promise.allSettled(firstReads.map(async ({ promise }) => promise))
  await client.invalidateQueries({ predicate: (query) => firstReads.includes(query) })
}

/** What is being read now will lack something that could not be had. It may be shown, but nobody keeps it as complete. */
export async function readAgainWhenOpened() {
  const client = getAdminQueryClient()
  const running = client?.getQueryCache().findAll({ fetchStatus: 'fetching' }) ?? []
  await Promise.allSettled(running.map(async ({ promise }) => promise))
  await client?.invalidateQueries({ predicate: (query) => running.includes(query), refetchType: 'none' })
}

export function removeAdminInstituteQueries(client: QueryClient, instituteId: string) {
  client.removeQueries({ queryKey: adminInstitutePrefix(instituteId) })
}

/** Brings the screen up to date, but neither signed file addresses nor cursor lists. Resolves when that is done. */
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
