import { getAdminApiClient } from '../core/api/admin.ts'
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

/** Takes a role away, or adds it at the end. */
export function toggleRoleCode(codes: string[], code: string): string[] {
  const wanted = code.trim()
  if (!wanted) return codes
  return codes.includes(wanted) ? codes.filter((known) => known !== wanted) : [...codes, wanted]
}
