import type { QueryClient } from '@tanstack/react-query'
import { noteSetupWrite } from '../setupChecklist.ts'
import { type AdminQueryKey, type AdminQueryRoot, adminInstitutePrefix, adminScopePrefix } from './keys.ts'
import { invalidateAdminInstituteCache } from './memoryCache.ts'
import { showsChanges } from './modules.ts'
import { tellOtherTabs } from './otherTabs.ts'

/** Writes to these may be what the set-up of a new institute waits for. */
const SETUP_ROOTS = new Set<AdminQueryRoot>([
  'academic-years',
  'classes',
  'subjects',
  'teachers',
  'students',
  'parents',
  'enrollments',
])

/** What a write has changed: "students" also stands for each single student. */
export interface Changes {
  instituteId: string
  changes: readonly AdminQueryRoot[]
}

/** After a write: whatever shows it is read again, here and in other tabs. Await it, and a dialog stays busy until then. */
export function refreshChanged(client: QueryClient, changed: Changes) {
  tellOtherTabs(changed)
  return readChangedAgain(client, changed)
}

export function readChangedAgain(client: QueryClient, { instituteId, changes }: Changes) {
  if (changes.some((root) => SETUP_ROOTS.has(root))) noteSetupWrite(instituteId)
  invalidateAdminInstituteCache(instituteId)
  return client.invalidateQueries({
    predicate: ({ queryKey }) =>
      queryKey[1] === instituteId && showsChanges(queryKey as unknown as AdminQueryKey, changes),
  })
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
