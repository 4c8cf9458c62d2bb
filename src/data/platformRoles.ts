import { getAdminApiClient } from '../core/api/admin.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../core/query/useAdminQuery.ts'
import { type AdminListResult, toLoadFailure } from './loading.ts'

/** What somebody can be in an institute. The same for all institutes. */
export interface PlatformRoleDto {
  code: string
  label: string
}

export async function listRoles(client = getAdminApiClient()) {
  return client.get<PlatformRoleDto[]>('/api/v1/roles')
}

export async function loadRoles(): Promise<AdminListResult<PlatformRoleDto>> {
  try {
    const items = await listRoles()
    return { items, status: items.length > 0 ? 'ready' : 'empty', errorMessage: null }
  } catch (error) {
    return { items: [], ...toLoadFailure(error, 'Failed to load roles') }
  }
}

/** The institute only tells when they are read again. */
export const platformRolesQuery = instituteQuery(
  (instituteId) => adminQueryKeys.accounts(instituteId, { kind: 'roles' }),
  loadRoles,
)
export const usePlatformRolesQuery = adminQueryHook(platformRolesQuery)
