import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { singleSpaced } from '../../core/format/searchText.ts'

/** Somebody who does not teach, but can get a staff login. */
export interface StaffMemberDto {
  id: Uuid
  displayName: string
  email: string | null
  phone: string | null
  department: string | null
}

export async function listStaff({ instituteId, q }: { instituteId: Uuid; q?: string }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<StaffMemberDto[]>(withQuery('/api/v1/staff', { institute_id, q: q && singleSpaced(q) }))
}
