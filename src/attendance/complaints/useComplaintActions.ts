import { useQueryClient } from '@tanstack/react-query'
import { isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type ComplaintListItem, type ComplaintStatus, complaintsQuery, VIEW_STATUSES } from '../../data/complaints.ts'
import type { AdminListResult } from '../../data/loading.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { deleteComplaint, transitionComplaint } from './complaintWrites.ts'

/** What was written about complaints and then refused, so that nobody has to write it again. */
export type UnsentNotes = Map<Uuid, string>

/** What the office does with the complaint of a dialog. */
export function useComplaintActions({ id }: ComplaintListItem, unsentNotes: UnsentNotes, onClose: () => void) {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()
  const { guardWriteAction } = useWriteGuard()
  const { busy, write } = useWrite('complaints')

  /** On the board at once: to read it again, with everybody's names, takes a while. Answers how to take it back. */
  function show(changed: (complaint: ComplaintListItem) => ComplaintListItem[]) {
    const { queryKey } = complaintsQuery(activeInstituteId)
    const before = cache.getQueryData<AdminListResult<ComplaintListItem>>(queryKey)
    const items = before?.items.flatMap((complaint) => (complaint.id === id ? changed(complaint) : complaint))
    if (before && items) cache.setQueryData(queryKey, { ...before, items })
    return () => {
      cache.setQueryData(queryKey, before)
      // Perhaps a colleague was quicker.
      void cache.invalidateQueries({ queryKey })
    }
  }

  function moveTo(backendStatus: ComplaintStatus, note = '') {
    const responseNote = textOrNull(note)
    const status = VIEW_STATUSES[backendStatus]
    const takeBack = show((complaint) =>
      status ? [{ ...complaint, status, backendStatus, responseNote: responseNote ?? complaint.responseNote }] : [],
    )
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
    void write(send, { done: `Complaint ${id} moved to ${backendStatus}`, failed: 'Failed to update complaint' })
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
        show(() => [])
        onClose()
      }
      void write(() => deleteComplaint(id), { done: 'Complaint deleted', failed: 'Failed to delete complaint', close })
    },
  }
}
