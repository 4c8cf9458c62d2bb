import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'

export type LeaveDecisionOutcome = 'approved' | 'rejected' | 'ignored'

interface LeaveDecision {
  outcome: LeaveDecisionOutcome
  /** Shown to the teacher. */
  note: string | null
}

const requestPath = (leaveId: Uuid) => `/api/v1/leave/requests/${requireUuid(leaveId, 'leave_id')}`

export async function decideLeaveRequest(
  leaveId: Uuid,
  { outcome, note }: LeaveDecision,
  client = getAdminApiClient(),
): Promise<void> {
  await client.post(
    `${requestPath(leaveId)}/decide`,
    { outcome, note },
    { expectedFields: { status: outcome, decisionNote: note } },
  )
}

export async function cancelLeaveRequest(leaveId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.post(`${requestPath(leaveId)}/cancel`, undefined, { expectedFields: { status: 'cancelled' } })
}
