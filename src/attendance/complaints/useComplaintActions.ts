import { useQueryClient } from '@tanstack/react-query'
import { isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type ComplaintListItem, type ComplaintStatus, complaintsQuery, VIEW_STATUSES } from '../../data/complaints.ts'
import { showRow } from '../../data/showRow.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { deleteComplaint, transitionComplaint } from './complaintWrites.ts'

/** What was written about complaints and then refused, so that nobody has to write it again. */
export type UnsentNotes = Map<Uuid, string>

export type ComplaintActions = ReturnType<typeof useComplaintActions>

/** What the office does with the complaint of a dialog. */
export function useComplaintActions({ id, title }: ComplaintListItem, unsentNotes: UnsentNotes, onClose: () => void) {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()
  const { guardWriteAction } = useWriteGuard()
  const { busy, write } = useWrite('complaints')

  /** On the board at once: to read it again, with everybody's names, takes a while. Answers how to take it back. */
  function show(changes: Partial<ComplaintListItem> | null) {
    const query = complaintsQuery(activeInstituteId)
    const { queryKey } = query
    const before = cache.getQueryData(queryKey)
    showRow(cache, query, id, changes)
    return () => {
      cache.setQueryData(queryKey, before)
      // Perhaps a colleague was quicker.
      void cache.invalidateQueries({ queryKey })
    }
  }

  function moveTo(backendStatus: ComplaintStatus, note = '') {
    const responseNote = textOrNull(note)
    const status = VIEW_STATUSES[backendStatus]
    const takeBack = show(status ? { status, backendStatus, ...(responseNote && { responseNote }) } : null)
    async function send() {
      try {
        unsentNotes.delete(id)
        await transitionComplaint(id, { status: backendStatus, responseNote })
      } catch (error) {
        if (!isQueuedOffline(error)) {
          takeBack()
          unsentNotes.set(id, note)
        }
        throw error
      }
    }
    onClose()
    const done = `Complaint “${title}” moved to ${backendStatus}`
    void write(send, { done, failed: 'Failed to update complaint' })
  }

  return {
    busy,
    moveTo: (status: ComplaintStatus) => guardWriteAction(() => moveTo(status)),
    /** Asks for a note first. Who cancels the question wants nothing to happen. */
    moveWithNote: (status: ComplaintStatus, question: string) =>
      guardWriteAction(() => {
        const note = window.prompt(question, unsentNotes.get(id) ?? '')
        if (note !== null) moveTo(status, note)
      }),
    remove: () => {
      const close = () => {
        show(null)
        onClose()
      }
      void write(() => deleteComplaint(id), { done: 'Complaint deleted', failed: 'Failed to delete complaint', close })
    },
  }
}
