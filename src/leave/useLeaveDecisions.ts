import { useQueryClient } from '@tanstack/react-query'
import { isQueuedOffline } from '../core/api/error.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { type LeaveRequestItem, leaveRequestsQuery } from '../data/leave.ts'
import { showRow } from '../data/showRow.ts'
import { cancelLeaveRequest, decideLeaveRequest, type LeaveDecisionOutcome } from './leaveWrites.ts'

/** Updates the cached list after each decision, because refetching it is slow. */
export function useLeaveDecisions() {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()

  const show = (id: Uuid, decided: Partial<LeaveRequestItem>) =>
    showRow(cache, leaveRequestsQuery(activeInstituteId), id, decided)

  async function settle(id: Uuid, decided: Partial<LeaveRequestItem>, send: () => Promise<void>) {
    try {
      await send()
    } catch (error) {
      // Show a decision in the offline queue as made, so that it is not made twice.
      if (isQueuedOffline(error)) show(id, decided)
      throw error
    }
    show(id, decided)
  }

  return {
    decide: (id: Uuid, outcome: LeaveDecisionOutcome, note: string | null) =>
      settle(id, { status: outcome, decisionNote: note }, () => decideLeaveRequest(id, { outcome, note })),
    cancel: (id: Uuid) => settle(id, { status: 'cancelled' }, () => cancelLeaveRequest(id)),
  }
}
