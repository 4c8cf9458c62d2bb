import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { setUnauthorizedHandler } from '../../core/api/admin.ts'
import { changeAuthState } from '../../core/auth/authStore.ts'
import { readStoredApiUser } from '../../core/auth/session.ts'
import { readQueue, removeItem } from '../../core/offline/storedQueue.ts'
import type { FeePaymentRecord } from '../../data/fees/feeSnapshot.ts'
import type { StudentFeeLineDto } from '../../data/fees/fees.ts'
import { openSchool, type School } from '../../data/testing.ts'
import {
  amountName,
  type ConcessionForm,
  concessionFormOf,
  noteName,
  resetConcession,
  saveConcessions,
} from './concessions.ts'
import {
  blankPayment,
  duplicatePaymentWarning,
  feeToPay,
  overpaymentWarning,
  type Payer,
  type PaymentForm,
  paymentErrors,
  repeatedReceipt,
  takePayment,
} from './payment.ts'

const payment: PaymentForm = { feeComponentId: 'tuition', amount: 500, method: 'cash', paidOn: '2026-06-05', note: '' }

test.each<[string, Partial<PaymentForm>, string[]]>([
  ['cash', {}, []],
  ['a cheque with its number', { method: 'cheque', note: '000417' }, []],
  ['a cheque without it', { method: 'cheque', note: '  ' }, ['Transaction ID / note is required']],
  ['nothing', { amount: null }, ['Enter a payment amount greater than zero']],
  [
    '0 for no fee',
    { amount: 0, feeComponentId: '' },
    ['Select a fee category', 'Enter a payment amount greater than zero'],
  ],
])('a payment of %s', (_, changes, errors) => {
  expect(Object.values(paymentErrors({ ...payment, ...changes })).filter(Boolean)).toEqual(errors)
})

test.each([
  ['the first fee that is due, not with the whole debt', [0, 900, 300], true, '1', 900],
  ['no amount when all is paid', [0, 0], true, '0', null],
  ['no amount while a payment waits to be sent', [900], false, '0', null],
])('the form begins with %s', (_, balances, offersDue, feeComponentId, amount) => {
  const lines = balances.map((balanceAmount, index) => ({ feeComponentId: String(index), balanceAmount }))
  const account = { lines: lines as StudentFeeLineDto[] }
  const start = { feeComponentId: feeToPay(account), paidOn: '2026-12-24', offersDue }
  expect(blankPayment(account, start)).toMatchObject({ feeComponentId, amount })
})

const cheque = { amount: 500, method: 'cheque', note: '000417', paidAt: '2026-06-05' } as const
const recorded = (receiptNo: string, second: number, facts: object = cheque) =>
  ({ id: receiptNo, receiptNo, recordedAt: `2026-06-05T10:00:${second}.000Z`, ...facts }) as FeePaymentRecord

test.each([
  ['again', {}, true],
  ['in cash', { method: 'cash' }, false],
  ['with another cheque', { note: '000418' }, false],
  ['on another day', { paidOn: '2026-06-06' }, false],
  ['of another amount', { amount: 501 }, false],
] as const)('the money of a receipt, and of a payment that waits, is recognised %s', (_, changes, isKnown) => {
  const fields = { ...cheque, paidOn: cheque.paidAt }
  const money = { ...fields, ...changes }
  expect(duplicatePaymentWarning(money, [recorded('RCP-1', 10)], [])?.startsWith('RCP-1 ') ?? false).toBe(isKnown)
  expect(duplicatePaymentWarning(money, [], [{ fields }]) !== undefined).toBe(isKnown)
})

test.each([
  ['all that is due', 'tuition', 8223, undefined],
  ['a digit too many', 'tuition', 82_230, 'Only ₹8,223 is due for Tuition.'],
  ['money for a fee that is paid', 'books', 500, 'Nothing is due for Books.'],
])('a payment of %s', (_, feeComponentId, amount, warning) => {
  const lines = [
    { feeComponentId: 'tuition', name: 'Tuition', balanceAmount: 8223 },
    { feeComponentId: 'books', name: 'Books', balanceAmount: 0 },
  ] as StudentFeeLineDto[]
  expect(overpaymentWarning({ feeComponentId, amount }, { lines })).toBe(warning)
})

test('of two receipts created by one click, the later one is marked as a repetition', () => {
  const payments = [recorded('RCP-3', 58, { ...cheque, amount: 9 }), recorded('RCP-2', 11), recorded('RCP-1', 10)]
  expect(payments.map((each) => repeatedReceipt(payments, each))).toEqual([undefined, 'RCP-1', undefined])
})

let school: School
let payer: Payer
let tuition: string
beforeAll(async () => {
  school = await openSchool()
  const [paid] = school.world.feePayments.where({ instituteId: school.instituteId, voidedAt: null })
  payer = paid!
  tuition = paid!.feeComponentId
})
beforeEach(() => {
  school.requests.length = 0
})

const seen = () =>
  school.world.feePayments
    .where({ studentId: payer.studentId, voidedAt: null })
    .map((known) => ({ ...known, studentName: '', classKey: '', paidAt: '', recordedAt: '', note: undefined }))

test('no payment is recorded while the service has one that the user has not seen', async () => {
  const before = seen()
  const form = { ...payment, feeComponentId: tuition }
  await expect(takePayment(payer, form, before.slice(1))).rejects.toThrow(
    `(${before[0]!.receiptNo}) has just been recorded`,
  )
  expect(seen()).toHaveLength(before.length)
  expect(await takePayment(payer, form, before)).toMatchObject({ amount: 500, note: null })
  expect(seen()).toHaveLength(before.length + 1)
})

test('a payment whose response was lost counts as recorded', async () => {
  const before = seen()
  const reach = fetch
  vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
    const answer = await reach(input, init)
    return init?.method === 'POST' ? new Response(null, { status: 500 }) : answer
  })
  const taken = await takePayment(payer, { ...payment, feeComponentId: tuition, amount: 700 }, before).finally(() =>
    vi.stubGlobal('fetch', reach),
  )
  expect(seen().filter(({ id }) => !before.some((known) => known.id === id))).toMatchObject([{ id: taken.id }])
})

test('for a payment recorded twice at once, the message names the receipt to void', async () => {
  const before = seen()
  const reach = fetch
  vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
    if (init?.method === 'POST') await reach(input, init)
    return reach(input, init)
  })
  const taking = takePayment(payer, { ...payment, feeComponentId: tuition, amount: 800 }, before)
  const told = await taking.catch(String).finally(() => vi.stubGlobal('fetch', reach))
  const receipts = seen().filter(({ id }) => !before.some((known) => known.id === id))
  expect(receipts).toHaveLength(2)
  expect(told).toContain(`void ${receipts.map(({ receiptNo }) => receiptNo).sort()[1]}.`)
})

test('only changed lines become concessions, and they keep what a colleague has changed meanwhile', async () => {
  const { feePlanId, studentId } = payer
  const line = { feeComponentId: tuition, amount: 900, defaultAmount: 900, note: null } as StudentFeeLineDto
  const lines = [line, { ...line, feeComponentId: 'books' }]
  const values = concessionFormOf(lines)
  const save = (changes: object) =>
    saveConcessions({ feePlanId, studentId, lines }, changes, { ...values, ...changes } as ConcessionForm)
  const concession = () => school.world.feeConcessions.where({ studentId, feeComponentId: tuition })

  expect(await save({ [noteName(tuition)]: 'Sibling ' })).toEqual([line])
  expect(concession()).toMatchObject([{ amount: 900, note: 'Sibling' }])
  // Both saves start from the lines that the page showed first.
  await save({ [amountName(tuition)]: 0 })
  expect(concession()).toMatchObject([{ amount: 0, note: 'Sibling' }])
  await save({ [noteName(tuition)]: ' ' })
  expect(concession()).toMatchObject([{ amount: 0, note: null }])
  // `overrides` is empty while the year's fees are refetching.
  const reset = () => resetConcession({ feePlanId, studentId, feeComponentId: tuition, overrides: [] })
  await reset()
  expect(concession()).toEqual([])
  await expect(reset()).rejects.toThrow('No concession found to reset for this line')
})

test.each([
  [
    'payment',
    () => takePayment(payer, { ...payment, feeComponentId: tuition, amount: 600 }, seen()),
    { path: '/api/v1/fees/payments', body: { amount: 600 } },
  ],
  [
    'concession',
    () => {
      const line = { feeComponentId: tuition, amount: 900, defaultAmount: 900, note: null } as StudentFeeLineDto
      const changes: object = { [amountName(tuition)]: 700 }
      return saveConcessions({ ...payer, lines: [line] }, changes, changes as ConcessionForm)
    },
    { path: '/api/v1/fees/concessions', body: { amount: 700 } },
  ],
])('a %s entered as the session ends waits for the same user', async (_, save, write) => {
  const reach = fetch
  const session = JSON.stringify({ userId: 'asha', authSource: 'api' })
  localStorage.setItem('tv_admin_session_v1', session)
  changeAuthState({ user: readStoredApiUser() })
  vi.stubGlobal('fetch', async () => Response.json({ error_code: 'refresh_token_not_found' }, { status: 401 }))
  // The user is signed out while the first request is still being answered.
  setUnauthorizedHandler(() => localStorage.removeItem('tv_admin_session_v1'))
  const told = await save().catch(String)
  vi.stubGlobal('fetch', reach)
  setUnauthorizedHandler(null)
  const waiting = readQueue()
  for (const { id } of waiting) removeItem(id)
  expect(told).toContain('will sync once you have signed in again')
  expect(waiting).toMatchObject([{ userId: 'asha', payload: write }])
})
