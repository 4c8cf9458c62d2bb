import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import {
  isMarksEntryEditable,
  type MarksEntryItem,
  type MarksStatus,
  marksEntryPages,
} from '../../data/assessment/marks.ts'
import { showRow } from '../../data/showRow.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { publishMarksEntry, rejectMarksEntry, returnMarksEntry, submitMarksEntry } from './marksWrites.ts'

interface Decision {
  send: (sheet: MarksEntryItem) => Promise<unknown>
  done: string
  failed: string
}

/** The statuses that a user can give a sheet. */
export type SheetDecision = Exclude<MarksStatus, 'pending'>

const DECISIONS: Record<SheetDecision, Decision> = {
  submitted: {
    send: ({ id }) => submitMarksEntry(id),
    done: 'Marks submitted for review',
    failed: 'Failed to submit marks',
  },
  returned: {
    send: ({ id }) => returnMarksEntry(id),
    done: 'Marks returned to teacher for correction',
    failed: 'Failed to return marks',
  },
  rejected: {
    send: ({ id }) => rejectMarksEntry(id),
    done: 'Marks rejected — teacher must resubmit',
    failed: 'Failed to reject marks',
  },
  published: {
    send: publishMarksEntry,
    done: 'Marks approved and published to students & parents',
    failed: 'Failed to publish marks',
  },
}

/** Submits, returns, rejects or publishes a sheet. */
export function useSheetDecisions(onDone: (status: MarksStatus) => void) {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()
  const { busy, write } = useWrite('marks')
  const [pressed, setPressed] = useState<SheetDecision | null>(null)

  function decide(sheet: MarksEntryItem, status: SheetDecision) {
    const { send, done, failed } = DECISIONS[status]
    // Update the cached list immediately, because refetching all sheets is slow.
    const list = marksEntryPages(activeInstituteId, isMarksEntryEditable(sheet.status) ? 'waiting' : 'ready')
    const sendAndShow = async () => {
      await send(sheet)
      showRow(cache, list, sheet.id, { status })
    }
    setPressed(status)
    void write(sendAndShow, {
      done,
      failed,
      // Only the list that the sheet leaves is up to date. The one it moves to is refetched, also for its count.
      shownIn: list.queryKey,
      // If the request is refused, a colleague may already have decided on the sheet, so reload it.
      refreshAfterFailure: true,
      close: () => onDone(status),
    })
  }

  /** `deciding` is the decision being sent. */
  return { deciding: busy ? pressed : null, decide }
}
