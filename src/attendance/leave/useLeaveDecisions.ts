import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type LeaveRequestItem, leaveRequestsQuery } from '../../data/leave.ts'
import type { AdminListResult } from '../../data/loading.ts'
import { endDoubleClick } from '../../shell/kit/doubleClick.ts'
import { cancelLeaveRequest, decideLeaveRequest, type LeaveDecisionOutcome } from './leaveWrites.ts'

/** Decisions that the list shows at once: to read it again, with everybody's names, takes a while. */
export function useLeaveDecisions() {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()

  function show(id: Uuid, decided: Partial<LeaveRequestItem>) {
    // Where only pending requests are listed, the next one moves up under the pointer.
    endDoubleClick()
    cache.setQueryData<AdminListResult<LeaveRequestItem>>(
      leaveRequestsQuery(activeInstituteId).queryKey,
      (list) => list && { ...list, items: list.items.map((row) => (row.id === id ? { ...row, ...decided } : row)) },
    )
  }

  return {
    decide: async (id: Uuid, outcome: LeaveDecisionOutcome, note: string | null) => {
      await decideLeaveRequest(id, { outcome, note })
      show(id, { status: outcome, decisionNote: note })
    },
    cancel: async (id: Uuid) => {
      await cancelLeaveRequest(id)
      show(id, { status: 'cancelled' })
    },
  }
}
