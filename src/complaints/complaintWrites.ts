import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { ComplaintDto, ComplaintStatus } from '../data/complaints.ts'

type ComplaintInput = Pick<ComplaintDto, 'instituteId' | 'title' | 'body' | 'category' | 'priority' | 'destination'>

interface ComplaintTransition {
  status: ComplaintStatus
  /** Shown to the person who complained. Null keeps an earlier note. */
  responseNote: string | null
}

const complaintPath = (complaintId: Uuid) => `/api/v1/complaints/${requireUuid(complaintId, 'complaint_id')}`

export async function createComplaint({ instituteId, ...input }: ComplaintInput, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const list = withQuery('/api/v1/complaints', { institute_id, status: 'pending' })
  const recognise = { in: list, like: { title: input.title, body: input.body } }
  return client.post<ComplaintDto>('/api/v1/complaints', { institute_id, ...input }, { recognise })
}

export async function transitionComplaint(
  complaintId: Uuid,
  { status, responseNote }: ComplaintTransition,
  client = getAdminApiClient(),
): Promise<void> {
  const body = { status, response_note: responseNote }
  const expectedFields = { status, ...(responseNote && { responseNote }) }
  await client.post(`${complaintPath(complaintId)}/transition`, body, { expectedFields: expectedFields })
}

export async function deleteComplaint(complaintId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(complaintPath(complaintId))
}
