import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react'
import { loadAdminSession } from '../auth/session.ts'
import { removeAdminInstituteQueries } from '../query/invalidate.ts'
import { invalidateAdminInstituteCache } from '../query/memoryCache.ts'
import { getAdminQueryClient } from '../query/sharedClient.ts'
import { readActiveInstituteId, subscribeActiveInstitute } from './activeInstitute.ts'
import {
  type InstituteContextState,
  initialInstituteContextState,
  loadInstituteContext,
  validateInstituteSelection,
  withInstitute,
} from './loadContext.ts'
import type { InstituteDto } from './records.ts'

export interface InstituteContextValue extends InstituteContextState {
  isApiMode: true
  displayLabel: string | null
  reload: () => Promise<InstituteContextState>
  /** Rejects and changes nothing when the user may not open the institute. */
  selectInstitute: (instituteId: string) => Promise<InstituteDto>
  /** Updates an institute that a page has just saved. */
  upsertInstitute: (institute: InstituteDto) => void
}

const UNREACHABLE = 'Institutes could not be loaded — check your connection and try again'

/** True when loading failed, with or without a stored id to fall back on. */
const isFailed = ({ status, activeInstitute }: InstituteContextState) =>
  status === 'error' || (status === 'ready' && !activeInstitute)

export function useInstituteContextState(): InstituteContextValue {
  const [state, setState] = useState(initialInstituteContextState)
  /** Increases whenever institutes are loaded or one is chosen, so that the result of an older load is ignored. */
  const latestRun = useRef(0)

  const load = useCallback(() => {
    latestRun.current += 1
    const run = latestRun.current
    return loadInstituteContext().then((loaded) => {
      if (run === latestRun.current) setState((current) => afterLoading(current, loaded))
      return loaded
    })
  }, [])

  const reload = useCallback(() => {
    setState(whileReloading)
    return load()
  }, [load])

  const selectInstitute = useCallback(async (instituteId: string) => {
    const loaded = await loadInstituteContext()
    if (isFailed(loaded)) throw new Error(loaded.errorMessage ?? UNREACHABLE)
    const institute = validateInstituteSelection(instituteId, loaded.memberships, loaded.institutes, loaded)
    latestRun.current += 1
    // Remove the old institute's data first, so that it never appears under the new name.
    if (loaded.activeInstituteId && loaded.activeInstituteId !== institute.id) dropData(loaded.activeInstituteId)
    setState({
      ...loaded,
      status: 'ready',
      activeInstitute: institute,
      activeInstituteId: institute.id,
      reason: 'stored',
      errorMessage: null,
    })
    return institute
  }, [])

  const upsertInstitute = useCallback((institute: InstituteDto) => {
    setState((current) => ({
      ...current,
      activeInstitute: institute.id === current.activeInstituteId ? institute : current.activeInstitute,
      institutes: withInstitute(current.institutes, institute),
      status: current.status === 'loading' ? 'ready' : current.status,
      errorMessage: null,
    }))
  }, [])

  useEffect(() => {
    const unsubscribe = subscribeActiveInstitute(() => {
      // A sign-out also clears the active institute, but then there is nothing to load.
      if (loadAdminSession()) void reload()
    })
    void load()
    return unsubscribe
  }, [load, reload])

  const catchUp = useEffectEvent(() => {
    if (isFailed(state)) void reload()
  })
  useEffect(() => {
    const onOnline = () => catchUp()
    window.addEventListener('online', onOnline)
    return () => window.removeEventListener('online', onOnline)
  }, [])

  return useMemo(() => {
    const displayLabel = instituteDisplayLabel(state.activeInstitute)
    return { ...state, isApiMode: true, displayLabel, reload, selectInstitute, upsertInstitute }
  }, [state, reload, selectInstitute, upsertInstitute])
}

/** "Neemgrove School · NEEMGROVE" */
const instituteDisplayLabel = (institute: InstituteDto | null) => institute && `${institute.name} · ${institute.code}`

/** Returns the state after loading. If loading has failed, the current institute stays. */
function afterLoading(current: InstituteContextState, loaded: InstituteContextState): InstituteContextState {
  const isWorking = current.status === 'ready' && current.activeInstituteId !== null
  return isFailed(loaded) && isWorking ? { ...current, errorMessage: null } : loaded
}

/** Returns the state while the institutes load again. The stored institute stays usable meanwhile. */
function whileReloading(current: InstituteContextState): InstituteContextState {
  const storedId = readActiveInstituteId()
  const activeInstituteId = storedId ?? current.activeInstituteId
  return {
    ...current,
    status: storedId ? 'ready' : 'loading',
    activeInstituteId,
    activeInstitute: activeInstituteId === current.activeInstituteId ? current.activeInstitute : null,
    errorMessage: null,
  }
}

function dropData(instituteId: string) {
  const client = getAdminQueryClient()
  if (client) removeAdminInstituteQueries(client, instituteId)
  invalidateAdminInstituteCache(instituteId)
}
