import type { QueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { readActiveInstituteId } from '../../core/institute/activeInstitute.ts'
import type { NavSection } from '../../core/navigation.ts'
import { adminModulePrefix, adminQueryRoots } from '../../core/query/keys.ts'
import {
  adminCacheKey,
  cachedAdminFetch,
  invalidateAdminInstituteCache,
  peekAdminCacheSoft,
} from '../../core/query/memoryCache.ts'
import type { SetupChecklistState, SetupChecklistStep } from '../../data/setupChecklist.ts'
import {
  createUnknownSetupGate,
  hasSetupCoreCompleteMarker,
  SETUP_GATE_BASE_PATHS,
  type SetupGateState,
  writeSetupCoreCompleteMarker,
} from './setupGate.ts'

const NOTHING = { errorMessage: null, steps: [], coreDone: 0, coreTotal: 0, extendedDone: 0, extendedTotal: 0 }
const LOADING: SetupChecklistState = { ...NOTHING, status: 'loading', coreComplete: false, isOpen: false }
const NEEDS_INSTITUTE: SetupChecklistState = {
  ...NOTHING,
  status: 'needs_institute',
  coreComplete: false,
  isOpen: false,
}
/** Known from an earlier visit, not yet counted in this one. */
const COMPLETE: SetupChecklistState = { ...NOTHING, status: 'ready', coreComplete: true, isOpen: true }

const cacheKey = (instituteId: Uuid) => adminCacheKey('setup-checklist', instituteId)

const peekCounted = (instituteId: Uuid) => peekAdminCacheSoft<SetupChecklistState>(cacheKey(instituteId))

/** What can be said without a request. */
export function knownSetupChecklist(instituteId: Uuid, isInstituteLoading: boolean): SetupChecklistState {
  if (!instituteId) return isInstituteLoading ? LOADING : NEEDS_INSTITUTE
  return peekCounted(instituteId) ?? (hasSetupCoreCompleteMarker(instituteId) ? COMPLETE : LOADING)
}

/** Never rejects: without an answer the institute stays open. */
export async function loadSetupChecklist(instituteId: Uuid, client: QueryClient): Promise<SetupChecklistState> {
  try {
    return await cachedAdminFetch(cacheKey(instituteId), () => computeSetupChecklist(instituteId, client))
  } catch (error) {
    const counted = peekCounted(instituteId)
    if (counted) return counted
    const errorMessage = (error instanceof Error && error.message) || 'Failed to load setup checklist'
    return { ...NOTHING, status: 'error', errorMessage, coreComplete: false, isOpen: false }
  }
}

/** The next look at the checklist counts anew. */
export function forgetSetupCounts(instituteId: Uuid, client: QueryClient) {
  invalidateAdminInstituteCache(instituteId)
  for (const root of [adminQueryRoots.academicYears, adminQueryRoots.catalog]) {
    // Screens that show them are not its concern.
    void client.invalidateQueries({ queryKey: adminModulePrefix(instituteId, root), refetchType: 'none' })
  }
}

async function computeSetupChecklist(instituteId: Uuid, client: QueryClient): Promise<SetupChecklistState> {
  // Both come with the first count: the frame around every page does without them.
  const [{ countSetupChecklist }, { buildSetupChecklistSteps, isSetupOpen }] = await Promise.all([
    import('./countChecklist.ts'),
    import('./steps.ts'),
  ])
  const steps = buildSetupChecklistSteps(await countSetupChecklist(instituteId, client))
  const core = progressOf(steps, 'core')
  const extended = progressOf(steps, 'extended')
  const coreComplete = core.done === core.total
  remember(instituteId, coreComplete)
  return {
    status: 'ready',
    errorMessage: null,
    steps,
    coreDone: core.done,
    coreTotal: core.total,
    extendedDone: extended.done,
    extendedTotal: extended.total,
    coreComplete,
    isOpen: isSetupOpen(steps),
  }
}

function progressOf(steps: SetupChecklistStep[], kind: SetupChecklistStep['kind']) {
  const ofKind = steps.filter((step) => step.kind === kind)
  return { done: ofKind.filter(({ state }) => state === 'done').length, total: ofKind.length }
}

/**
 * The checklist without the steps whose page is missing from the user's menu: their links would lead nowhere, and
 * records that were refused would count as missing. The core's progress stays that of the institute.
 */
export function withOpenSteps(state: SetupChecklistState, menu: readonly NavSection[]): SetupChecklistState {
  const pages = menu.flatMap(({ items }) => items.map(({ to }) => to))
  const steps = state.steps.filter(({ href }) => pages.includes(href))
  const { done: extendedDone, total: extendedTotal } = progressOf(steps, 'extended')
  return { ...state, steps, extendedDone, extendedTotal }
}

/** The complete checklist without its steps, if the institute has all that the core steps ask for; else null. */
export async function confirmSetupComplete(
  instituteId: Uuid,
  client: QueryClient,
): Promise<SetupChecklistState | null> {
  const { hasAllCoreRecords } = await import('./coreRecords.ts')
  if (!(await hasAllCoreRecords(instituteId, client))) return null
  remember(instituteId, true)
  return COMPLETE
}

function remember(instituteId: Uuid, coreComplete: boolean) {
  // After a sign-out, a late answer must leave nothing behind.
  if (readActiveInstituteId() === instituteId) writeSetupCoreCompleteMarker(instituteId, coreComplete)
}

/** Only a counted checklist with a missing core step closes pages. Those of steps to do and done stay open. */
export function setupGateFromChecklist({ status, isOpen, steps }: SetupChecklistState): SetupGateState {
  if (status !== 'ready') return { ...createUnknownSetupGate(), status: status === 'loading' ? 'unknown' : status }
  const pages = steps.filter(({ state }) => state !== 'blocked').map(({ href }) => href)
  return { status, coreComplete: isOpen, allowedPathnames: new Set([...SETUP_GATE_BASE_PATHS, ...pages]) }
}
