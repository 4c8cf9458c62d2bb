import { getAdminApiClient } from '../../core/api/admin.ts'
import { given, toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import { unqueuedApiClient } from '../../core/api/unqueued.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AlertFireDto, AlertRuleDto } from '../../data/notifications/alertRules.ts'

type AlertRuleFields = Pick<AlertRuleDto, 'name' | 'iconKey' | 'priority'> &
  Partial<Pick<AlertRuleDto, 'desc' | 'channels' | 'audience' | 'active'>>

type AlertRuleChange = Partial<AlertRuleFields & Pick<AlertRuleDto, 'config'>>

export async function createAlertRule(
  { instituteId, ...fields }: AlertRuleFields & { instituteId: Uuid },
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const recognise = { like: { name: fields.name, iconKey: fields.iconKey } }
  return client.post<AlertRuleDto>('/api/v1/alert-rules', { institute_id, ...toWire(fields) }, { recognise })
}

export async function updateAlertRule(
  ruleId: Uuid,
  { config, ...fields }: AlertRuleChange,
  client = getAdminApiClient(),
) {
  const path = `/api/v1/alert-rules/${requireUuid(ruleId, 'rule id')}`
  return client.patch<AlertRuleDto>(path, { ...toWire(fields), config: given(config, toWire) })
}

export async function deleteAlertRule(ruleId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(`/api/v1/alert-rules/${requireUuid(ruleId, 'rule id')}`)
}

/** Checks all active rules now; never queued offline. Returns all open alerts, not only new ones. */
export async function evaluateAlertRules(instituteId: Uuid, client = unqueuedApiClient()) {
  const { fired } = await client.post<{ fired: AlertFireDto[] }>(
    withQuery('/api/v1/alert-rules/evaluate', { institute_id: requireUuid(instituteId, 'institute_id') }),
    {},
  )
  return fired
}

export async function resolveAlertFire(fireId: Uuid, client = getAdminApiClient()): Promise<void> {
  const path = `/api/v1/alert-rules/fires/${requireUuid(fireId, 'fire id')}/resolve`
  await client.patch(path, {}, { expectedFields: null })
}
