import { createContext, useContext } from 'react'
import type { PagePath } from './pageLabels.ts'
import { adminModulePrefix, adminQueryRoots } from './query/keys.ts'
import { adminCacheKey, invalidateAdminCache } from './query/memoryCache.ts'
import { getAdminQueryClient } from './query/sharedClient.ts'
import { createStore } from './store.ts'

export interface SetupChecklistStep {
  id: string
  /** The whole menu opens once the core steps are done. The extended ones are optional. */
  kind: 'core' | 'extended'
  title: string
  description: string
  /** The page that the step is done on, and its view. */
  href: PagePath
  search?: { view: string }
  /** "blocked": other steps come first. */
  state: 'todo' | 'done' | 'blocked'
  /** How far it is: "3 classes". */
  detail: string
  blockedReason: string | null
}

export interface SetupChecklistState {
  status: 'needs_institute' | 'loading' | 'error' | 'ready'
  errorMessage: string | null
  /** Empty while the institute is only remembered as complete. */
  steps: SetupChecklistStep[]
  coreDone: number
  coreTotal: number
  extendedDone: number
  extendedTotal: number
  coreComplete: boolean
}

export interface SetupChecklistValue {
  state: SetupChecklistState
  reload: (options?: { force?: boolean }) => Promise<void>
}

export const SetupChecklistContext = createContext<SetupChecklistValue | null>(null)

export function useSetupChecklist(): SetupChecklistValue {
  const value = useContext(SetupChecklistContext)
  if (!value) throw new Error('useSetupChecklist must be used within SetupChecklistProvider')
  return value
}

export const nextSetupStep = ({ steps }: SetupChecklistState) => steps.find(({ state }) => state === 'todo')

// The checklist and the lists that it counts in.
const CACHE_AREAS = ['setup-checklist', 'students-dir', 'teachers-dir']
const QUERY_ROOTS = ['academicYears', 'catalog'] as const

/** The next look at the checklist counts anew. */
export function invalidateSetupChecklistCache(instituteId: string) {
  for (const area of CACHE_AREAS) invalidateAdminCache(adminCacheKey(area, instituteId))
  for (const root of QUERY_ROOTS) {
    const queryKey = adminModulePrefix(instituteId, adminQueryRoots[root])
    // What is on screen is refreshed by the write itself.
    void getAdminQueryClient()?.invalidateQueries({ queryKey, refetchType: 'none' })
  }
}

const writes = createStore(0)
export const subscribeSetupWrites = writes.subscribe

/** After a write to anything that the checklist counts. */
export function noteSetupWrite(instituteId: string) {
  invalidateSetupChecklistCache(instituteId)
  writes.set(writes.get() + 1)
}
