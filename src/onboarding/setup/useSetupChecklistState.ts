import { useQueryClient } from '@tanstack/react-query'
import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react'
import { accessRoleIdOf, useApiAccess } from '../../core/access/permissions.ts'
import { isUuid } from '../../core/api/ids.ts'
import { scheduleIdleTask } from '../../core/idleTask.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { subscribeChanges } from '../../core/query/invalidate.ts'
import type { AdminQueryRoot } from '../../core/query/keys.ts'
import { useDataRefreshGeneration } from '../../core/refresh/useDataRefresh.ts'
import { useVisibleNavigation } from '../../core/useVisibleNavigation.ts'
import type { SetupChecklistState, SetupChecklistValue } from '../../data/setupChecklist.ts'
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

/** A write to these may be what a new institute waits for. */
const CORE_ROOTS = new Set<AdminQueryRoot>([
  'academic-years',
  'classes',
  'subjects',
  'teachers',
  'students',
  'parents',
  'enrollments',
])

/** The checklist of the active institute, and the gate that follows from it. */
export function useSetupChecklistState(): SetupChecklistValue {
  const client = useQueryClient()
  const { status, activeInstituteId } = useInstituteContext()
  const instituteId = isUuid(activeInstituteId) ? activeInstituteId : ''
  const isInstituteLoading = status === 'loading'
  const known = useMemo(() => knownSetupChecklist(instituteId, isInstituteLoading), [instituteId, isInstituteLoading])
  /** By institute: an answer may come when its institute has been left. */
  const [answers, setAnswers] = useState<Partial<Record<string, SetupChecklistState>>>({})
  const state = answers[instituteId] ?? known

  const show = useCallback(
    (next: SetupChecklistState) =>
      setAnswers((current) => {
        const shown = current[instituteId] ?? known
        // Neither a failure nor a bare confirmation takes anything away from a complete checklist.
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
      // An older count is served at once while a new one runs. This waits for that one.
      show(await loadSetupChecklist(instituteId, client))
      return { error: null }
    },
    [client, instituteId, show],
  )

  const confirm = async () => {
    const complete = await confirmSetupComplete(instituteId, client).catch(() => state)
    if (complete?.coreComplete) show(complete)
    // What was counted when it was complete is out of date.
    else await reload({ force: state.coreComplete })
  }

  const cancelCheck = useRef(() => {})
  const check = useEffectEvent((force: boolean) => {
    cancelCheck.current()
    if (!instituteId) return
    // Counting reads every person of the institute. That is for those who have steps left, or look at them.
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
      // What could not be read counted as missing.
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
    // Only a change: each count writes the marker, and two tabs would never stop counting for each other.
    if (hasSetupCoreCompleteMarker(instituteId) !== state.coreComplete) check(true)
  })
  useEffect(() => subscribeSetupCoreCompleteMarker(instituteId, () => followOtherTab()), [instituteId])

  // Whoever has just added the first student must not be led back to the checklist. One write tells of several modules.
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
