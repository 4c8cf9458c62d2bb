/*
 * Lists leave requests, lets the caller decide or cancel them, and tells other code who is away on
 * a day. Both changing routes go through `decide`, which holds the rules for a change of status.
 * `peopleOnLeave` counts only approved requests, so a decision shows there at its next call.
 */
import type { LeaveRequestDto } from '../../src/data/leave.ts'
import type { Api, Call } from '../kit/api.ts'
import { nullable, oneOf, text } from '../kit/body.ts'
import { newestFirst } from '../kit/lists.ts'
import { conflict, forbidden } from '../kit/refusal.ts'
import type { World } from '../world.ts'

/** The students and teachers with an approved leave on a day. */
export function peopleOnLeave(world: World, instituteId: string, day: string): Set<string> {
  // The first and last day both count: a leave from the 3rd to the 5th includes the 5th.
  const requests = world.leaveRequests
    .where({ instituteId, status: 'approved' })
    .filter(({ startDate, endDate }) => startDate <= day && day <= endDate)
  // The empty array makes `flatMap` drop a request that names nobody, and the set merges
  // overlapping requests of one person.
  return new Set(requests.flatMap(({ studentId, teacherId }) => studentId ?? teacherId ?? []))
}

/** Decides a pending request. Repeating the same decision changes nothing. */
function decide(call: Call, status: LeaveRequestDto['status'], decisionNote: string | null = null) {
  const { leaveRequests } = call.world
  const request = call.record(leaveRequests)
  if (request.subjectKind === 'student') throw forbidden('Class teachers decide on the leave of students.')
  // This must come before the check for pending, or a repeated decision would be refused. The note
  // of the repeat is not stored.
  if (request.status === status) return
  if (request.status !== 'pending') throw conflict(`This leave request is already ${request.status}.`)
  leaveRequests.change(request.id, { status, decisionNote })
}

export function leave(api: Api) {
  api.get('/leave/requests', (call) => {
    const found = call.records(call.world.leaveRequests, 'subjectKind', 'status', 'studentId', 'teacherId')
    return newestFirst(found, ({ createdAt }) => createdAt)
  })

  api.post('/leave/requests/:id/decide', (call) => {
    const shape = { outcome: oneOf('approved', 'rejected', 'ignored'), note: nullable(text({ min: 0 })) }
    const { outcome, note } = call.body(shape)
    // `||` also turns an empty note into null.
    decide(call, outcome, note || null)
  })
  api.post('/leave/requests/:id/cancel', (call) => decide(call, 'cancelled'))
}
