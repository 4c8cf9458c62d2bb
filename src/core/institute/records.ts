import { getAdminApiClient } from '../api/admin.ts'
import { changedFields } from '../api/changes.ts'
import { requireUuid } from '../api/ids.ts'
import type { IsoTime, Uuid } from '../api/wireTypes.ts'

export type InstituteKind = 'school' | 'junior_college' | 'degree_college' | 'engineering' | 'university'
export type InstituteStatus = 'active' | 'inactive' | 'suspended' | 'archived'

export interface InstituteDto {
  id: Uuid
  name: string
  code: string
  kind: InstituteKind
  status: InstituteStatus
  createdAt: IsoTime
  updatedAt: IsoTime
}

export interface InstituteSettingsDto {
  /** "Asia/Kolkata" */
  timezone: string
  /** "en-IN" */
  locale: string
  /** Free: a writer sends the whole object back, with the keys that it does not know. */
  settings: Record<string, unknown>
  updatedAt: IsoTime
}

export async function listInstitutes(client = getAdminApiClient()) {
  return client.get<InstituteDto[]>('/api/v1/institutes')
}

export async function getInstitute(instituteId: Uuid, client = getAdminApiClient()) {
  return client.get<InstituteDto>(`/api/v1/institutes/${requireUuid(instituteId, 'institute_id')}`)
}

export async function getInstituteSettings(instituteId: Uuid, client = getAdminApiClient()) {
  return client.get<InstituteSettingsDto>(`/api/v1/institutes/${requireUuid(instituteId, 'institute_id')}/settings`)
}

export async function updateInstituteSettings(
  instituteId: Uuid,
  changes: Partial<Omit<InstituteSettingsDto, 'updatedAt'>>,
  client = getAdminApiClient(),
) {
  const path = `/api/v1/institutes/${requireUuid(instituteId, 'institute_id')}/settings`
  return client.patch<InstituteSettingsDto>(path, changedFields(changes))
}
