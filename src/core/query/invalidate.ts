import type { QueryClient } from '@tanstack/react-query'
import { noteSetupWrite } from '../setupChecklist.ts'
import { type AdminQueryRoot, adminInstitutePrefix, adminModulePrefix, adminScopePrefix } from './keys.ts'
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

/** After a write: the lists and records of one module. Await it, and a dialog stays busy until the list is fresh. */
export function invalidateAdminModule(client: QueryClient, instituteId: string, root: AdminQueryRoot) {
  if (SETUP_ROOTS.has(root)) noteSetupWrite(instituteId)
  const queryKey = adminModulePrefix(instituteId, root)
  tellOtherTabs(queryKey)
  return client.invalidateQueries({ queryKey })
}

/** After a write that several modules show. */
export async function invalidateAdminModules(
  client: QueryClient,
  instituteId: string,
  roots: readonly AdminQueryRoot[],
): Promise<void> {
  await Promise.all(roots.map((root) => invalidateAdminModule(client, instituteId, root)))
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
