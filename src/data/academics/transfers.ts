import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

type TransferStatus = 'pending' | 'completed' | 'rejected' | 'cancelled'

/**
 * A student moves from one institute to another. The old institute keeps the student's record with the whole history.
 * The new institute gets a new record with only the shared fields.
 */
export interface TransferRequestDto {
  id: Uuid
  sourceInstituteId: Uuid
  destinationInstituteId: Uuid
  sourceStudentId: Uuid
  /** The student's fields that the source institute shares. */
  sourceStudentPreview?: { displayName?: string }
  status: TransferStatus
  effectiveOn: DateKey | null
}

async function listTransfers(instituteId: Uuid, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<TransferRequestDto[]>(withQuery('/api/v1/transfers', { institute_id }))
}

export async function loadTransfers(instituteId: Uuid | null): Promise<AdminListResult<TransferRequestDto>> {
  return loadMappedList(
    instituteId,
    (id) => listTransfers(id),
    (transfers) => requireList(transfers, 'Transfers'),
    'Failed to load transfers',
  )
}

export const transfersQuery = instituteQuery(adminQueryKeys.transfers, loadTransfers)
export const useTransfersQuery = adminQueryHook(transfersQuery)
