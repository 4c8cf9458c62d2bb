import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { TransferRequestDto } from '../../data/academics/transfers.ts'

/** The student's data that the new institute receives. */
export const TRANSFER_SHARED_FIELDS = {
  firstName: true,
  surname: true,
  displayName: true,
  gender: true,
  dateOfBirth: true,
}

interface TransferInput {
  sourceInstituteId: Uuid
  destinationInstituteId: Uuid
  sourceStudentId: Uuid
  effectiveOn?: DateKey | null
  sharedFields: typeof TRANSFER_SHARED_FIELDS
  /** Lets the service recognise a repeated request. */
  clientRequestId?: string | null
}

interface TransferAcceptance {
  destinationAcademicYearId: Uuid
  destinationClassId: Uuid
  destinationSectionId: Uuid
  /** Set if the student already has a record in the new institute. */
  destinationStudentId?: Uuid | null
  reason?: string | null
}

export async function initiateTransfer(input: TransferInput, client = getAdminApiClient()) {
  const body = toWire({ effectiveOn: null, clientRequestId: null, ...input })
  const { sourceInstituteId, destinationInstituteId, sourceStudentId } = input
  // If the service already has a pending request for this student, it must be the one sent here, because a student can
  // have only one.
  const like = { destinationInstituteId, sourceStudentId, status: 'pending' } as const
  const list = withQuery('/api/v1/transfers', { institute_id: sourceInstituteId })
  return client.post<TransferRequestDto>('/api/v1/transfers', body, {
    recognise: { in: list, like, isUnique: true, checkExistingFirst: true },
  })
}

export async function acceptTransfer(transferId: Uuid, input: TransferAcceptance, client = getAdminApiClient()) {
  const body = toWire({ destinationStudentId: null, reason: null, ...input })
  const expectedFields = { status: 'completed' }
  return client.post<TransferRequestDto>(`/api/v1/transfers/${transferId}/accept`, body, {
    expectedFields: expectedFields,
  })
}

export async function rejectTransfer(transferId: Uuid, reason: string, client = getAdminApiClient()) {
  const expectedFields = { status: 'rejected' }
  return client.post<TransferRequestDto>(
    `/api/v1/transfers/${transferId}/reject`,
    { reason },
    { expectedFields: expectedFields },
  )
}

export async function cancelTransfer(transferId: Uuid, reason: string, client = getAdminApiClient()) {
  const expectedFields = { status: 'cancelled' }
  return client.post<TransferRequestDto>(
    `/api/v1/transfers/${transferId}/cancel`,
    { reason },
    { expectedFields: expectedFields },
  )
}
