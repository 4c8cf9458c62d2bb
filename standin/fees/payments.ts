/*
 * Records fee payments against a plan, lists them, voids them and reports the fee account of one
 * student. Voiding does not remove a row but marks it with a time, a reason and a user, and the
 * list then passes over it. The rows that stay also drive the receipt numbers, because the next
 * number comes from how many payments the institute has.
 */
import type { Api } from '../kit/api.ts'
import { day, idOf, nullable, oneOf, text, whole } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { invalid } from '../kit/refusal.ts'
import { now, today } from '../kit/time.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'
import { feeAccount } from './account.ts'
import { checkComponent } from './components.ts'
import { bodyPlanOf, planOf } from './plans.ts'
import type { FeePayment } from './rows.ts'

const answer = (payment: FeePayment) => without(payment, 'instituteId', 'voidedAt', 'voidReason', 'voidedByUserId')

/**
 * The first payment of an institute gets this number; after 12 payments the next receipt ends in
 * 1013.
 */
const FIRST_RECEIPT = 1001

/** "RCP-2026-1001". The numbering continues from year to year. */
export const receiptNo = (day: string, paymentsBefore: number) =>
  `RCP-${day.slice(0, 4)}-${FIRST_RECEIPT + paymentsBefore}`

// Payments are never deleted, so their count gives the next receipt number.
const nextReceiptNo = (world: World, instituteId: string) =>
  receiptNo(today(), world.feePayments.where({ instituteId }).length)

export function payments(api: Api) {
  api.get('/fees/payments', (call) => {
    const found = call.world.feePayments.where({ feePlanId: planOf(call).id, voidedAt: null })
    const student = call.query('student_id')
    const wanted = found.filter(({ studentId }) => !student || studentId === student)
    return newestFirst(wanted, ({ createdAt }) => createdAt).map(answer)
  })

  api.post('/fees/payments', (call) => {
    const { id: feePlanId, instituteId } = bodyPlanOf(call)
    const draft = call.body(
      {
        studentId: idOf('students'),
        classId: idOf('classes'),
        feeComponentId: idOf('feeComponents'),
        amount: whole({ min: 1 }),
        method: oneOf('cash', 'upi_office', 'cheque', 'bank_transfer', 'other'),
        paidOn: day,
        note: nullable(text({ min: 0, max: 500 })),
      },
      instituteId,
    )
    checkComponent(call.world, feePlanId, draft.feeComponentId)
    // Cash is the one method that needs no note. An empty note is refused like null, because both
    // are falsy.
    if (draft.method !== 'cash' && !draft.note) throw invalid('Transaction ID / note is required')
    // The receipt number is worked out before the save, so the new payment is not yet in the
    // count. Its year is that of today, not that of paidOn.
    const payment = {
      id: newId(),
      instituteId,
      feePlanId,
      ...draft,
      receiptNo: nextReceiptNo(call.world, instituteId),
      createdAt: now(),
      voidedAt: null,
    }
    return answer(call.world.feePayments.save(payment))
  })

  api.post('/fees/payments/:id/void', (call) => {
    const payment = call.record(call.world.feePayments)
    const { reason: voidReason } = call.body({ reason: text({ max: 500 }) })
    // Voiding again keeps the first time, reason and user, although the body must still hold a
    // valid reason.
    if (payment.voidedAt) return answer(payment)
    const voided = { voidedAt: now(), voidReason, voidedByUserId: call.caller.id }
    return answer(call.world.feePayments.change(payment.id, voided))
  })

  api.get('/fees/accounts/:studentId', (call) => {
    const plan = planOf(call)
    const { id: studentId, instituteId } = call.record(call.world.students, 'studentId')
    const classId = call.query('class_id')
    // A class that is not found gives undefined, which never equals the institute id, so it is
    // refused like a class of another institute.
    if (instituteId !== plan.instituteId || call.world.classes.get(classId)?.instituteId !== instituteId)
      throw invalid('Student, class and fee plan do not belong together.')
    return feeAccount(call.world, plan.id, studentId, classId!)
  })
}
