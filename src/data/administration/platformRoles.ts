import { getAdminApiClient } from '../../core/api/admin.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, toLoadFailure } from '../loading.ts'

/** A role that a member of an institute can have. All institutes have the same roles. */
export interface PlatformRoleDto {
  code: string
  label: string
}

async function listRoles(client = getAdminApiClient()) {
  return client.get<PlatformRoleDto[]>('/api/v1/roles')
}

async function loadRoles(): Promise<AdminListResult<PlatformRoleDto>> {
  try {
    const items = await listRoles()
    return { items, status: items.length > 0 ? 'ready' : 'empty', errorMessage: null }
  } catch (error) {
    return { items: [], ...toLoadFailure(error, 'Failed to load roles') }
  }
}

/**
 * All institutes have the same roles. The query key contains the institute's id only so that changes to the institute's
 * accounts reload the roles.
 */
export const platformRolesQuery = instituteQuery(
  (instituteId) => adminQueryKeys.accounts(instituteId, { kind: 'roles' }),
  loadRoles,
)
export const usePlatformRolesQuery = adminQueryHook(platformRolesQuery)
