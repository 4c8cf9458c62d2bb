import { useQueryClient } from '@tanstack/react-query'
import { isQueuedOffline } from '../core/api/error.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { textOrNull } from '../core/format/textOrNull.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { type ComplaintListItem, type ComplaintStatus, complaintsQuery, VIEW_STATUSES } from '../data/complaints.ts'
import { showRow } from '../data/showRow.ts'
import { useWrite } from '../shell/writes/useWrite.ts'
import { useWriteGuard } from '../shell/writes/writeGuard.tsx'
import { deleteComplaint, transitionComplaint } from './complaintWrites.ts'

/** Notes whose request failed, by complaint id. They are filled in again on the next attempt. */
export type UnsentNotes = Map<Uuid, string>

export type ComplaintActions = ReturnType<typeof useComplaintActions>

export function useComplaintActions({ id, title }: ComplaintListItem, unsentNotes: UnsentNotes, onClose: () => void) {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()
  const { guardWriteAction } = useWriteGuard()
  const { busy, write } = useWrite('complaints')

  /** Updates the cached board immediately, because refetching it is slow. Returns a function that undoes the update. */
  function show(changes: Partial<ComplaintListItem> | null) {
    const query = complaintsQuery(activeInstituteId)
    const { queryKey } = query
    const before = cache.getQueryData(queryKey)
    showRow(cache, query, id, changes)
    return () => {
      cache.setQueryData(queryKey, before)
      // The request may have failed because a colleague changed the complaint first.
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
    /** Asks for a note before changing the status. If the user cancels the prompt, nothing changes. */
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
