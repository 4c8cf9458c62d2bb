import { useCallback, useEffect, useMemo, useState } from 'react'
import { getAdminQueryClient } from '../query/client.ts'
import { removeAdminInstituteQueries } from '../query/invalidate.ts'
import { invalidateAdminInstituteCache } from '../query/memoryCache.ts'
import { readActiveInstituteId, subscribeActiveInstitute } from './activeInstitute.ts'
import {
  type InstituteContextState,
  initialInstituteContextState,
  instituteDisplayLabel,
  loadInstituteContext,
  validateInstituteSelection,
  withInstitute,
} from './loadContext.ts'
import type { InstituteDto } from './records.ts'

export interface InstituteContextValue extends InstituteContextState {
  isApiMode: true
  reload: () => Promise<InstituteContextState>
  /** Rejects, and changes nothing, when the user may not open the institute. */
  selectInstitute: (instituteId: string) => Promise<InstituteDto>
  /** Takes over a record that a page has just saved. */
  upsertInstitute: (institute: InstituteDto) => void
}

export function useInstituteContextState(): InstituteContextValue {
  const [state, setState] = useState(initialInstituteContextState)

  const reload = useCallback(async () => {
    setState(whileReloading)
    const loaded = await loadInstituteContext()
    setState((current) => {
      const isWorking = current.status === 'ready' && current.activeInstituteId !== null
      return loaded.status === 'error' && isWorking ? { ...current, errorMessage: null } : loaded
    })
    return loaded
  }, [])

  const selectInstitute = useCallback(async (instituteId: string) => {
    const loaded = await loadInstituteContext()
    const institute = validateInstituteSelection(instituteId, loaded.memberships, loaded.institutes, loaded)
    // Dropped before the new institute shows, so that none of these rows can appear under its name.
    if (loaded.activeInstituteId && loaded.activeInstituteId !== institute.id) dropData(loaded.activeInstituteId)
    setState({
      ...loaded,
      status: 'ready',
      activeInstitute: institute,
      activeInstituteId: institute.id,
      reason: 'stored',
      errorMessage: null,
      displayLabel: instituteDisplayLabel(institute),
    })
    return institute
  }, [])

  const upsertInstitute = useCallback((institute: InstituteDto) => {
    setState((current) => ({
      ...current,
      ...(institute.id === current.activeInstituteId && {
        activeInstitute: institute,
        displayLabel: instituteDisplayLabel(institute),
      }),
      institutes: withInstitute(current.institutes, institute),
      status: current.status === 'loading' ? 'ready' : current.status,
      errorMessage: null,
    }))
  }, [])

  useEffect(() => {
    const unsubscribe = subscribeActiveInstitute(() => void reload())
    void reload()
    return unsubscribe
  }, [reload])

  return useMemo(
    () => ({ ...state, isApiMode: true, reload, selectInstitute, upsertInstitute }),
    [state, reload, selectInstitute, upsertInstitute],
  )
}

/** The stored institute goes on working while its record loads. */
function whileReloading(current: InstituteContextState): InstituteContextState {
  const storedId = readActiveInstituteId()
  const activeInstituteId = storedId ?? current.activeInstituteId
  const isSame = activeInstituteId === current.activeInstituteId
  return {
    ...current,
    status: storedId ? 'ready' : 'loading',
    activeInstituteId,
    activeInstitute: isSame ? current.activeInstitute : null,
    displayLabel: isSame ? current.displayLabel : null,
    errorMessage: null,
  }
}

function dropData(instituteId: string) {
  const client = getAdminQueryClient()
  if (client) removeAdminInstituteQueries(client, instituteId)
  invalidateAdminInstituteCache(instituteId)
}
