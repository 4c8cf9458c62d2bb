import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, loadForInstitute } from '../loading.ts'

export interface AlertRuleDto {
  id: Uuid
  instituteId: Uuid
  name: string
  /** The icon for the kind of event that the rule watches. */
  iconKey: 'complaint' | 'warning' | 'attendance' | 'security' | 'emergency'
  desc: string | null
  /** "P0" is the most urgent. */
  priority: 'P0' | 'P1' | 'P2' | 'P3'
  channels: string[]
  audience: string | null
  active: boolean
  config: { thresholdPct?: number; consecutiveExams?: number }
}

/** An alert triggered by a rule. It is listed until somebody has handled it. */
export interface AlertFireDto {
  id: Uuid
  title: string
  detail: string | null
  /** Shown unchanged: "5 Jun, 9:30 am". */
  at: string
}

const ofInstitute = (path: string, instituteId: Uuid) =>
  withQuery(`/api/v1/alert-rules${path}`, { institute_id: requireUuid(instituteId, 'institute_id') })

async function listAlertRules(instituteId: Uuid, client = getAdminApiClient()) {
  return client.get<AlertRuleDto[]>(ofInstitute('', instituteId))
}

async function listAlertFires(instituteId: Uuid, client = getAdminApiClient()) {
  return client.get<AlertFireDto[]>(ofInstitute('/fires', instituteId))
}

/** Fills in missing fields, so that one incomplete rule does not break the list. */
const withoutGaps = (rule: AlertRuleDto): AlertRuleDto => ({
  ...rule,
  name: rule.name?.trim() || 'Alert rule',
  channels: rule.channels ?? [],
  config: rule.config ?? {},
})

export type AlertRulesResult = AdminLoadResult<{ rules: AlertRuleDto[]; fired: AlertFireDto[] }>

export async function loadAlertRules(instituteId: Uuid | null): Promise<AlertRulesResult> {
  const load = async (id: Uuid) => {
    const [rules, fired] = await Promise.all([listAlertRules(id), listAlertFires(id)])
    return { rules: rules.map(withoutGaps), fired }
  }
  const result = await loadForInstitute(instituteId, { rules: [], fired: [] }, load, 'Failed to load alert rules')
  // Keep `fired` even without rules, because an alert stays open after its rule was deleted.
  return result.status === 'ready' && result.rules.length === 0 ? { ...result, status: 'empty' } : result
}

export const alertRulesQuery = instituteQuery(adminQueryKeys.alerts, loadAlertRules)
export const useAlertRulesQuery = adminQueryHook(alertRulesQuery)
