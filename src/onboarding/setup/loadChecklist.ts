import type { QueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { readActiveInstituteId } from '../../core/institute/activeInstitute.ts'
import type { NavSection } from '../../core/pages/navigation.ts'
import { adminModulePrefix, adminQueryRoots } from '../../core/query/keys.ts'
import {
  adminCacheKey,
  cachedAdminFetch,
  invalidateAdminInstituteCache,
  peekAdminCacheSoft,
} from '../../core/query/memoryCache.ts'
import type { SetupChecklistState, SetupChecklistStep } from '../../data/dashboards/setupChecklist.ts'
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
/** Used when the device has stored that the set-up is complete, but the steps have not been counted yet. */
const COMPLETE: SetupChecklistState = { ...NOTHING, status: 'ready', coreComplete: true, isOpen: true }

const cacheKey = (instituteId: Uuid) => adminCacheKey('setup-checklist', instituteId)

const peekCounted = (instituteId: Uuid) => peekAdminCacheSoft<SetupChecklistState>(cacheKey(instituteId))

/** The state known without a request. */
export function knownSetupChecklist(instituteId: Uuid, isInstituteLoading: boolean): SetupChecklistState {
  if (!instituteId) return isInstituteLoading ? LOADING : NEEDS_INSTITUTE
  return peekCounted(instituteId) ?? (hasSetupCoreCompleteMarker(instituteId) ? COMPLETE : LOADING)
}

/** Returns an error state instead of rejecting. In that state, all pages stay open. */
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

/** Drops cached counts, so that the next load counts again. */
export function forgetSetupCounts(instituteId: Uuid, client: QueryClient) {
  invalidateAdminInstituteCache(instituteId)
  for (const root of [adminQueryRoots.academicYears, adminQueryRoots.catalog]) {
    // Mark these lists as stale without reloading them, because nothing has changed for the pages that show them.
    void client.invalidateQueries({ queryKey: adminModulePrefix(instituteId, root), refetchType: 'none' })
  }
}

async function computeSetupChecklist(instituteId: Uuid, client: QueryClient): Promise<SetupChecklistState> {
  // Load these modules on demand, because the frame around every page does not need them.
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
 * Leaves out steps whose page is missing from the user's menu: the link would lead nowhere, and records that the user
 * may not read would count as missing. The core progress still covers all core steps.
 */
export function withOpenSteps(state: SetupChecklistState, menu: readonly NavSection[]): SetupChecklistState {
  const pages = menu.flatMap(({ items }) => items.map(({ to }) => to))
  const steps = state.steps.filter(({ href }) => pages.includes(href))
  const { done: extendedDone, total: extendedTotal } = progressOf(steps, 'extended')
  return { ...state, steps, extendedDone, extendedTotal }
}

/** Returns a complete checklist without its steps if the institute has all core records, otherwise null. */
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
  // A response that arrives after sign-out must not be stored.
  if (readActiveInstituteId() === instituteId) writeSetupCoreCompleteMarker(instituteId, coreComplete)
}

/**
 * Returns which pages are open. Pages are closed only when a counted checklist lacks a core step other than the
 * academic year. Then the pages of completed and available steps stay open.
 */
export function setupGateFromChecklist({ status, isOpen, steps }: SetupChecklistState): SetupGateState {
  if (status !== 'ready') return { ...createUnknownSetupGate(), status: status === 'loading' ? 'unknown' : status }
  const pages = steps.filter(({ state }) => state !== 'blocked').map(({ href }) => href)
  return { status, coreComplete: isOpen, allowedPathnames: new Set([...SETUP_GATE_BASE_PATHS, ...pages]) }
}
