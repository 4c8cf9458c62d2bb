/*
 * Serves the routes that list, create, move and delete complaints, all kept in
 * `call.world.complaints`. A new complaint starts as a draft or as pending, and the transition
 * route then moves it along the `NEXT` table. Lists come back with the latest creation time first.
 */
import type { ComplaintDto, ComplaintStatus } from '../../src/data/complaints.ts'
import type { Api } from '../kit/api.ts'
import { flag, idOf, nullable, oneOf, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { conflict } from '../kit/refusal.ts'
import { now } from '../kit/time.ts'

/**
 * Maps a status to those that may follow it. Draft and archived have no entry, so the transition
 * route refuses to move a complaint out of either. For example, forwarded may go back to review,
 * but resolved can only become closed or archived.
 */
const NEXT: Partial<Record<ComplaintStatus, ComplaintStatus[]>> = {
  pending: ['review', 'forwarded', 'rejected', 'resolved', 'closed'],
  review: ['forwarded', 'rejected', 'resolved', 'closed'],
  forwarded: ['review', 'rejected', 'resolved', 'closed'],
  resolved: ['closed', 'archived'],
  rejected: ['closed', 'archived'],
  closed: ['archived'],
}

/** Whether the complaint still needs an answer. */
export const isOpen = ({ status }: ComplaintDto) => ['pending', 'review', 'forwarded'].includes(status)

export function complaints(api: Api) {
  api.get('/complaints', (call) => {
    const found = call.records(call.world.complaints, 'status', 'destination', 'priority', 'studentId', 'teacherId')
    return newestFirst(found, ({ createdAt }) => createdAt)
  })

  api.post('/complaints', (call) => {
    const instituteId = call.bodyInstitute()
    const shape = {
      title: text({ max: 200 }),
      body: text(),
      category: text({ max: 100 }),
      priority: oneOf('low', 'medium', 'high'),
      destination: oneOf('principal_admin', 'class_teacher'),
      studentId: orElse(nullable(idOf('students')), null),
      asDraft: orElse(flag, false),
    }
    // `asDraft` is split off because it only selects the first status and is not a field of the
    // stored complaint.
    const { asDraft, ...fields } = call.body(shape, instituteId)
    return call.world.complaints.save({
      id: newId(),
      instituteId,
      ...fields,
      status: asDraft ? 'draft' : 'pending',
      teacherId: null,
      requestedByUserId: call.caller.id,
      responseNote: null,
      createdAt: now(),
    })
  })

  api.post('/complaints/:id/transition', (call) => {
    const complaint = call.record(call.world.complaints)
    const { status, responseNote } = call.body({
      status: oneOf('review', 'forwarded', 'rejected', 'resolved', 'closed', 'archived'),
      responseNote: nullable(text({ min: 0 })),
    })
    // No status lists itself in `NEXT`, so without this return a repeated request would end in a
    // conflict. A note sent with the repeat is not stored.
    if (complaint.status === status) return
    if (!NEXT[complaint.status]?.includes(status))
      throw conflict(`A complaint that is ${complaint.status} cannot become ${status}.`)
    // A null note keeps the earlier one, while an empty string replaces it.
    call.world.complaints.change(complaint.id, { status, responseNote: responseNote ?? complaint.responseNote })
  })

  api.delete('/complaints/:id', (call) => {
    const complaint = call.recordToDelete(call.world.complaints)
    if (complaint) call.world.complaints.delete(complaint.id)
  })
}
