import { useQueryClient } from '@tanstack/react-query'
import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react'
import { accessRoleIdOf, useApiAccess } from '../../core/access/permissions.ts'
import { isUuid } from '../../core/api/ids.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useVisibleNavigation } from '../../core/pages/useVisibleNavigation.ts'
import { subscribeChanges } from '../../core/query/invalidate.ts'
import type { AdminQueryRoot } from '../../core/query/keys.ts'
import { useDataRefreshGeneration } from '../../core/refresh/useDataRefresh.ts'
import { scheduleIdleTask } from '../../core/timing/idleTask.ts'
import type { SetupChecklistState, SetupChecklistValue } from '../../data/dashboards/setupChecklist.ts'
import {
  confirmSetupComplete,
  forgetSetupCounts,
  knownSetupChecklist,
  loadSetupChecklist,
  setupGateFromChecklist,
  withOpenSteps,
} from './loadChecklist.ts'
import {
  createUnknownSetupGate,
  hasSetupCoreCompleteMarker,
  setSetupGateState,
  subscribeSetupCoreCompleteMarker,
} from './setupGate.ts'

/** Writes to these modules can complete a core step. */
const CORE_ROOTS = new Set<AdminQueryRoot>([
  'academic-years',
  'classes',
  'subjects',
  'teachers',
  'students',
  'parents',
  'enrollments',
])

/** Loads the checklist of the active institute and updates the setup gate. */
export function useSetupChecklistState(): SetupChecklistValue {
  const client = useQueryClient()
  const { status, activeInstituteId } = useInstituteContext()
  const instituteId = isUuid(activeInstituteId) ? activeInstituteId : ''
  const isInstituteLoading = status === 'loading'
  const known = useMemo(() => knownSetupChecklist(instituteId, isInstituteLoading), [instituteId, isInstituteLoading])
  /** Keyed by institute, because a response may arrive after the user has switched institutes. */
  const [answers, setAnswers] = useState<Partial<Record<string, SetupChecklistState>>>({})
  const state = answers[instituteId] ?? known

  const show = useCallback(
    (next: SetupChecklistState) =>
      setAnswers((current) => {
        const shown = current[instituteId] ?? known
        // Keep the steps of a complete checklist if the new state has none: either loading failed, or the set-up was
        // only confirmed to be complete, without counting the steps.
        const isWorse = shown.coreComplete && next.steps.length === 0
        return isWorse ? current : { ...current, [instituteId]: next }
      }),
    [instituteId, known],
  )

  const reload = useCallback(
    async ({ force = false } = {}) => {
      if (!instituteId) return { error: null }
      if (force) forgetSetupCounts(instituteId, client)
      const answer = await loadSetupChecklist(instituteId, client)
      show(answer)
      if (answer.status !== 'ready') return { error: new Error(answer.errorMessage ?? '') }
      // The first result may be a cached count while a new one is running. Wait for the new one.
      show(await loadSetupChecklist(instituteId, client))
      return { error: null }
    },
    [client, instituteId, show],
  )

  const confirm = async () => {
    const complete = await confirmSetupComplete(instituteId, client).catch(() => state)
    if (complete?.coreComplete) show(complete)
    // The set-up is not complete. If the cached count still says that it is, count again.
    else await reload({ force: state.coreComplete })
  }

  const cancelCheck = useRef(() => {})
  const check = useEffectEvent((force: boolean) => {
    cancelCheck.current()
    if (!instituteId) return
    // A full count loads every person, so do it only if steps are missing or already shown. Otherwise just confirm.
    const isCounted = state.steps.length > 0 && (force || !state.coreComplete)
    const run = () => void (isCounted ? reload({ force }) : confirm())
    if (state.coreComplete) cancelCheck.current = scheduleIdleTask(run)
    else run()
  })

  const generation = useDataRefreshGeneration()
  const seenGeneration = useRef(generation)
  useEffect(() => {
    check(generation !== seenGeneration.current)
    seenGeneration.current = generation
    const onOnline = () => {
      // Forget the last count, because lists that failed to load offline were counted as empty.
      forgetSetupCounts(instituteId, client)
      check(false)
    }
    window.addEventListener('online', onOnline)
    return () => {
      window.removeEventListener('online', onOnline)
      cancelCheck.current()
    }
  }, [client, instituteId, generation])

  const followOtherTab = useEffectEvent(() => {
    // React only to a change. Every count writes the marker, so two tabs would otherwise trigger each other forever.
    if (hasSetupCoreCompleteMarker(instituteId) !== state.coreComplete) check(true)
  })
  useEffect(() => subscribeSetupCoreCompleteMarker(instituteId, () => followOtherTab()), [instituteId])

  // Count again after relevant writes, so that a user who just added the first student is not sent back to the
  // checklist. Delayed, because one write can report several times.
  const countAgain = useEffectEvent(() => {
    if (!state.coreComplete) void reload()
  })
  useEffect(() => {
    let cancel = () => {}
    const unsubscribe = subscribeChanges(({ changes }) => {
      if (!changes.some((root) => CORE_ROOTS.has(root))) return
      cancel()
      cancel = scheduleIdleTask(() => countAgain())
    })
    return () => {
      unsubscribe()
      cancel()
    }
  }, [])

  useEffect(() => setSetupGateState(setupGateFromChecklist(state)), [state])
  useEffect(() => () => setSetupGateState(createUnknownSetupGate()), [])

  const menu = useVisibleNavigation(accessRoleIdOf(useApiAccess()))
  return useMemo(() => ({ state: withOpenSteps(state, menu), reload }), [state, menu, reload])
}
