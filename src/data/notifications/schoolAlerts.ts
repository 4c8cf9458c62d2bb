import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { loadMappedList, requireList } from '../loading.ts'

export type SchoolAlertSeverity = 'mandatory' | 'emergency'

export interface SchoolAlert {
  id: Uuid
  title: string
  summary: string
  severity: SchoolAlertSeverity
  category: string
  createdAt: IsoTime
  recipientCount: number
  /** "Holidays", "Weather" */
  sourceLabel: string
}

async function fetchRecentSchoolAlerts(instituteId: Uuid, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<SchoolAlert[]>(withQuery('/api/v1/school-alerts/recent', { institute_id }))
}

export const loadRecentSchoolAlerts = async (instituteId: Uuid | null) =>
  loadMappedList(
    instituteId,
    (id) => fetchRecentSchoolAlerts(id),
    (alerts) =>
      requireList(alerts, 'School alerts').map((alert) => ({ ...alert, recipientCount: alert.recipientCount ?? 0 })),
    'Failed to load recent broadcasts',
  )

export const recentSchoolAlertsQuery = instituteQuery(
  (instituteId) => adminQueryKeys.alerts(instituteId, 'broadcasts'),
  loadRecentSchoolAlerts,
)
export const useRecentSchoolAlertsQuery = adminQueryHook(recentSchoolAlertsQuery)
