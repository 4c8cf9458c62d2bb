/*
 * Checks fee accounts, payments, receipts and plan changes through the API, and reads
 * `service.world` directly to choose students and inspect rows. The tests alter concessions,
 * payments and components, so a reset and a new sign-in come before each one. Amounts are compared
 * per line and in total, because both views of an account must agree.
 */
import { beforeEach, expect, test } from 'vitest'
import { idFor } from './kit/ids.ts'
import { today } from './kit/time.ts'
import { type Data, startStandin, type TestClient } from './testing.ts'

const { as, dev, service } = startStandin()
/**
 * The ids are derived from names, so the tests can address existing records without searching for
 * them.
 */
const planId = idFor('neemgrove/fee-plan/active')
const fee = (name: string) => idFor(`neemgrove/fee/active/${name}`)
let vidya: TestClient
beforeEach(async () => {
  await dev('POST', '/reset')
  vidya = await as('vidya.hegde')
})

const seats = () => service.world.enrollments.where({ academicYearId: idFor('neemgrove/year/active') })
const accountOf = async ({ studentId, classId }: { studentId: string; classId: string }) =>
  (await vidya.get(`/fees/accounts/${studentId}?plan_id=${planId}&class_id=${classId}`)).data
const sum = (lines: Data[], name: string) => lines.reduce((total, line) => total + line[name], 0)

test('the lines of every account add up to its total', async () => {
  const statuses = new Set()
  // Takes every tenth seat as a sample: indexes 0, 10, 20 and so on.
  for (const seat of seats().filter((_, index) => index % 10 === 0)) {
    const { billedAmount, paidAmount, dueAmount, status, lines } = await accountOf(seat)
    // An overpaid account has no status of its own in the API, so it gets a separate label here.
    statuses.add(paidAmount > billedAmount ? 'too much' : status)
    expect([sum(lines, 'amount'), sum(lines, 'balanceAmount')]).toEqual([billedAmount, dueAmount])
    // Lines cannot hold more than was billed: with 1500 billed and 1600 paid, they add up to 1500.
    expect(sum(lines, 'paidAmount')).toBe(Math.min(billedAmount, paidAmount))
  }
  // Guards the sample itself. If the data lost one of these four cases, the checks above would
  // pass without having covered it.
  expect(statuses).toEqual(new Set(['due', 'paid', 'partial', 'too much']))
})

test('a payment pays its own fee first, then the others from the top', async () => {
  // Picks a student without any payment, not even a voided one, so the paid amounts start at zero.
  const payers = new Set(service.world.feePayments.all().map(({ studentId }) => studentId))
  const seat = seats().find(({ studentId }) => !payers.has(studentId))!
  const { studentId: student_id, classId: class_id } = seat
  const place = { fee_plan_id: planId, student_id }
  // Concessions replace the class amounts, so the sums below do not depend on the plan's prices.
  const setAmount = (name: string, amount: number) =>
    vidya.send('PUT', '/fees/concessions', { ...place, fee_component_id: fee(name), amount, note: null })
  const pay = (name: string, amount: number, more = {}) => {
    const payment = { ...place, class_id, fee_component_id: fee(name), amount, method: 'cash', note: null }
    return vidya.post('/fees/payments', { ...payment, paid_on: today(), ...more })
  }
  await setAmount('Tuition', 1000)
  await setAmount('Books', 500)
  // A concession of zero still produces a line, which is why three amounts are expected below.
  await setAmount('Transport', 0)
  const paid = async () => (await accountOf(seat)).lines.map((line: Data) => line.paidAmount)
  expect(await paid()).toEqual([0, 0, 0])

  await pay('Books', 700)
  // Books takes 500 of the 700, and the remaining 200 goes to Tuition, the first line.
  expect(await paid()).toEqual([200, 500, 0])
  const { data: mistake } = await pay('Transport', 900)
  // Transport bills nothing, so all 900 spills over to Tuition, which needs only 800. The total of
  // 1600 exceeds the 1500 billed, and the amount due stops at 0 instead of becoming -100.
  expect(await accountOf(seat)).toMatchObject({ dueAmount: 0, paidAmount: 1600, status: 'paid' })
  await vidya.post(`/fees/payments/${mistake.id}/void`, { reason: 'Another student' })
  // Voiding removes the 900 from the account: 1500 billed less 700 paid leaves 800.
  expect(await accountOf(seat)).toMatchObject({ dueAmount: 800, paidAmount: 700, status: 'partial' })

  // A cheque with a null note is refused, while the cash payments above passed without one.
  const { error } = await pay('Tuition', 100, { method: 'cheque' })
  expect(error.message).toBe('Transaction ID / note is required')
})

test('receipts have numbers of their own, and voided ones are not listed', async () => {
  // Voided payments are included here, since their receipt numbers must not be given out again.
  const numbers = service.world.feePayments.where({ instituteId: idFor('neemgrove/institute') })
  expect(new Set(numbers.map(({ receiptNo }) => receiptNo)).size).toBe(numbers.length)
  const voided = numbers.find(({ voidedAt }) => voidedAt)!
  const { data } = await vidya.get(`/fees/payments?plan_id=${voided.feePlanId}`)
  expect(data.map(({ id }: Data) => id)).not.toContain(voided.id)
  expect(Object.keys(data[0])).not.toContain('voidedAt')
})

test('a plan has one tuition fee, keeps fees with payments, and gets a new time with each change', async () => {
  const { updatedAt } = service.world.feePlans.get(planId)!
  const body = { fee_plan_id: planId, name: 'Fee', active: true, assigned_to_all: true, class_amounts: {} }
  expect((await vidya.post('/fees/components', { ...body, kind: 'tuition' })).status).toBe(409)
  expect((await vidya.delete(`/fees/components/${fee('Tuition')}`)).status).toBe(409)
  // Neither refused request may touch the plan. `updatedAt` was read as a plain string beforehand,
  // so it still holds the old time.
  expect(service.world.feePlans.get(planId)!.updatedAt).toBe(updatedAt)

  expect((await vidya.delete(`/fees/components/${fee('Transport')}`)).status).toBe(204)
  // The concessions of a deleted fee must go with it.
  expect(service.world.feeConcessions.where({ feeComponentId: fee('Transport') })).toEqual([])
  expect(service.world.feePlans.get(planId)!.updatedAt > updatedAt).toBe(true)
})
