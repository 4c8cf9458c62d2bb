/*
 * Loads an institute and its settings as one record and offers it as a query, either through a
 * hook or as options for opening the editor. Both build on the same definition and so share one
 * cache key; the editor's variant only adds a stale time. The loader turns failures into a status,
 * so callers must read that status instead of waiting for a query error.
 */
import { ApiClientError } from '../api/error.ts'
import { isUuid } from '../api/ids.ts'
import { adminQueryKeys } from '../query/keys.ts'
import { OPENED_FRESH_MS } from '../query/modules.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../query/useAdminQuery.ts'
import { getInstitute, getInstituteSettings, type InstituteDto, type InstituteSettingsDto } from './records.ts'

interface ActiveInstituteRecord {
  status: 'needs_institute' | 'ready' | 'forbidden' | 'error'
  institute: InstituteDto | null
  settings: InstituteSettingsDto | null
  errorMessage: string | null
}

/**
 * Spread into the results that carry no data, so that a status other than 'ready' comes without an
 * institute or settings.
 */
const NOTHING = { institute: null, settings: null, errorMessage: null }

/** The institute with its settings. Never rejects. */
async function loadActiveInstituteRecord(instituteId: string | null): Promise<ActiveInstituteRecord> {
  // Returns before any request, and narrows the id from null for the calls below.
  if (!isUuid(instituteId)) return { ...NOTHING, status: 'needs_institute' }
  try {
    // The requests run side by side. If either fails, the result of the other is dropped, so an
    // institute never appears without its settings.
    const [institute, settings] = await Promise.all([getInstitute(instituteId), getInstituteSettings(instituteId)])
    return { status: 'ready', institute, settings, errorMessage: null }
  } catch (error) {
    // Only a 403 counts as a refusal. A 404 or a lost connection gives 'error'.
    const isForbidden = error instanceof ApiClientError && error.status === 403
    const errorMessage = error instanceof Error ? error.message : 'Failed to load institute'
    return { ...NOTHING, status: isForbidden ? 'forbidden' : 'error', errorMessage }
  }
}

const instituteProfileQuery = (instituteId: string | null, enabled = true): AdminQuery<ActiveInstituteRecord> => ({
  queryKey: adminQueryKeys.instituteProfile(instituteId),
  queryFn: () => loadActiveInstituteRecord(instituteId),
  enabled: instituteEnabled(instituteId, enabled),
})

/**
 * The query for a profile that the user opens for editing. The profile must be fresh, because the cached one may be
 * from the last visit.
 */
export const openedInstituteProfileQuery = (instituteId: string | null) => ({
  ...instituteProfileQuery(instituteId),
  staleTime: OPENED_FRESH_MS,
})

export const useInstituteProfileQuery = adminQueryHook(instituteProfileQuery)
