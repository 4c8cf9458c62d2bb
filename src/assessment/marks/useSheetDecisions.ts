import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { isMarksEntryEditable, type MarksEntryItem, type MarksStatus, marksEntryPages } from '../../data/marks.ts'
import { showRow } from '../../data/showRow.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { publishMarksEntry, rejectMarksEntry, returnMarksEntry, submitMarksEntry } from './marksWrites.ts'

interface Decision {
  send: (sheet: MarksEntryItem) => Promise<unknown>
  done: string
  failed: string
}

/** What a sheet can become. */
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

/** Moves a sheet on its way from the teacher to the families. */
export function useSheetDecisions(onDone: (status: MarksStatus) => void) {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()
  const { busy, write } = useWrite('marks')
  const [pressed, setPressed] = useState<SheetDecision | null>(null)

  function decide(sheet: MarksEntryItem, status: SheetDecision) {
    const { send, done, failed } = DECISIONS[status]
    // The sheet leaves its list at once. To read all the others again would take a while.
    const list = marksEntryPages(activeInstituteId, isMarksEntryEditable(sheet.status) ? 'waiting' : 'ready')
    const sendAndShow = async () => {
      await send(sheet)
      showRow(cache, list, sheet.id, { status })
    }
    setPressed(status)
    void write(sendAndShow, {
      done,
      failed,
      // A published sheet goes to none of the lists on the screen.
      shownIn: status === 'published' ? adminQueryKeys.marks(activeInstituteId, 'infinite') : list.queryKey,
      // A refusal reads the sheet again: a colleague may have decided on it.
      refreshAfterFailure: true,
      close: () => onDone(status),
    })
  }

  /** `deciding`: what is on its way. */
  return { deciding: busy ? pressed : null, decide }
}
