import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'

export interface SchoolAlert {
  id: Uuid
  title: string
  summary: string
  severity: 'mandatory' | 'emergency'
  category: string
  createdAt: IsoTime
  recipientCount: number
  /** "Holidays", "Weather" */
  sourceLabel: string
}

export async function fetchRecentSchoolAlerts(instituteId: Uuid, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<SchoolAlert[]>(withQuery('/api/v1/school-alerts/recent', { institute_id }))
}
