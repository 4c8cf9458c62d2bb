import { requireUuid } from '../../core/api/ids.ts'
import { type QueryValue, withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, instituteEnabled } from '../../core/query/useAdminQuery.ts'

/** Short, because trips, boarding marks and emergencies change while they are on the screen. */
const LIVE_STALE_TIME_MS = 20_000

export interface OfInstitute {
  instituteId: Uuid
}

export interface OfDay extends OfInstitute {
  /** Today if missing. */
  tripDate?: string
}

export const transportPath = (resource: string, instituteId: Uuid, filters: Record<string, QueryValue> = {}) =>
  withQuery(`/api/v1/transport/${resource}`, { institute_id: requireUuid(instituteId, 'institute_id'), ...filters })

/** A query of the day's operations. Its data is the service's response, unchanged. */
export const liveTransportQuery = <Answer>(
  instituteId: Uuid | null,
  part: string,
  read: (instituteId: Uuid) => Promise<Answer>,
  enabled = true,
): AdminQuery<Answer> => ({
  queryKey: adminQueryKeys.transport(instituteId, part),
  queryFn: () => read(instituteId ?? ''),
  enabled: instituteEnabled(instituteId, enabled),
  staleTime: LIVE_STALE_TIME_MS,
  // Never stored on the device, so that the page does not open with yesterday's state.
  meta: { isLive: true },
})
