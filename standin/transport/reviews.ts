/*
 * Lists what waits for the office and records its decisions. The queue joins pending routes, stops
 * and enrollments of one institute into one list, and `decisions` adds an approve and a reject
 * endpoint per kind. A decision saves a new `approvalStatus`, so the record drops out of the queue
 * on the next read.
 */
import type { Api, Call } from '../kit/api.ts'
import { text } from '../kit/body.ts'
import { sortedBy } from '../kit/lists.ts'
import { conflict } from '../kit/refusal.ts'
import type { Table } from '../kit/table.ts'
import type { World } from '../world.ts'
import { checkSeat } from './enrollments.ts'
import { answer, type Rider, type Route, type Stop } from './rows.ts'

/** Drivers submit routes, stops and riders. The office approves them, or rejects them with a reason. */
export function reviews(api: Api) {
  api.get('/transport/review-queue', (call) => {
    const waiting = { instituteId: call.institute(), approvalStatus: 'pending' as const }
    const { transportRoutes, transportStops, transportEnrollments } = call.world
    const queue = [
      ...transportRoutes.where(waiting).map((item) => ({ kind: 'route', item })),
      ...transportStops.where(waiting).map((item) => ({ kind: 'stop', item })),
      ...transportEnrollments.where(waiting).map((item) => ({ kind: 'enrollment', item })),
    ]
    // Sort before `answer` is applied: the sort key is in `submission`, which `answer` removes.
    return sortedBy(queue, ({ item }) => [item.submission.at]).map(({ kind, item }) => ({ kind, item: answer(item) }))
  })

  decisions<Route>(api, 'routes', (world) => world.transportRoutes)
  decisions<Stop>(api, 'stops', (world) => world.transportStops)
  // A student gets the seat only when the request is approved, so check here that the student has no other seat.
  decisions<Rider>(
    api,
    'enrollments',
    (world) => world.transportEnrollments,
    (rider, { world }, approved) => {
      const decided = { ...rider, status: approved ? ('active' as const) : ('ended' as const) }
      // This runs before `decisions` saves the record, so if it throws, the stored request stays
      // pending.
      checkSeat(world, decided)
      return decided
    },
  )
}

/**
 * `settle` may change further fields of the record before it is saved. Routes and stops use the
 * default, which changes nothing.
 */
function decisions<T extends Route | Stop | Rider>(
  api: Api,
  name: string,
  recordsOf: (world: World) => Table<T>,
  settle: (record: T, call: Call, approved: boolean) => T = (record) => record,
) {
  for (const [step, approvalStatus] of [
    ['approve', 'approved'],
    ['reject', 'rejected'],
  ] as const)
    api.post(`/transport/${name}/:id/${step}`, (call) => {
      const records = recordsOf(call.world)
      const record = call.record(records)
      const isApproved = step === 'approve'
      const rejectReason = isApproved ? null : call.body({ reason: text({ max: 1000 }) }).reason
      // Repeating the same decision returns the stored record and skips `settle`. A second
      // rejection does not replace the first reason.
      if (record.approvalStatus === approvalStatus) return answer(record)
      // A late decision must not reverse an earlier one.
      if (record.approvalStatus !== 'pending') throw conflict('This submission was decided before.')
      const submission = { ...record.submission, rejectReason }
      // `approvalStatus` and `submission` come after the result of `settle`, so `settle` cannot
      // override them.
      return answer(records.save({ ...settle(record, call, isApproved), approvalStatus, submission }))
    })
}
