import { useQueryClient } from '@tanstack/react-query'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type MarksEntryItem, type MarksStatus, marksEntryPages } from '../../data/marks.ts'
import { showRow } from '../../data/showRow.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { publishMarksEntry, rejectMarksEntry, returnMarksEntry, submitMarksEntry } from './marksWrites.ts'

interface Decision {
  send: (sheet: MarksEntryItem) => Promise<unknown>
  done: string
  failed: string
}

/** By what the sheet becomes. */
const DECISIONS: Record<Exclude<MarksStatus, 'pending'>, Decision> = {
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

  /** The list shows it at once: to read all sheets again takes a while. */
  function show(id: string, status: MarksStatus) {
    showRow(cache, marksEntryPages(activeInstituteId), id, { status })
  }

  function decide(sheet: MarksEntryItem, status: keyof typeof DECISIONS) {
    const { send, done, failed } = DECISIONS[status]
    const sendAndShow = async () => {
      await send(sheet)
      show(sheet.id, status)
    }
    // A refusal reads the sheet again: a colleague may have decided on it.
    void write(sendAndShow, { done, failed, refreshAfterFailure: true, close: () => onDone(status) })
  }

  return { busy, decide }
}
