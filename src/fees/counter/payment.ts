import { getServiceClient } from '../../core/api/admin.ts'
import type { Rupees, Uuid } from '../../core/api/wireTypes.ts'
import { MINUTE_MS } from '../../core/durations.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { formatInr } from '../../core/format/money.ts'
import { isDeviceOnline } from '../../core/online.ts'
import type { FeePaymentRecord } from '../../data/feeSnapshot.ts'
import { type FeePaymentDto, listFeePayments, type PaymentMethod, type StudentFeeAccountDto } from '../../data/fees.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'
import { recordFeePayment } from '../feeWrites.ts'
import { needsReference } from './paymentMethods.ts'

export interface PaymentForm {
  feeComponentId: Uuid
  amount: Rupees | null
  method: PaymentMethod
  paidOn: DateKey
  note: string
}

export interface Payer {
  feePlanId: Uuid
  studentId: Uuid
  classId: Uuid
}

/** An amount to begin with, or an empty field: nobody should take 0 for an amount that can be sent. */
export const amountToPay = (due: Rupees | undefined) => (due && due > 0 ? due : null)

/** The first fee that is still due, else the first one. */
export const feeToPay = ({ lines }: Pick<StudentFeeAccountDto, 'lines'>): Uuid =>
  (lines.find(({ balanceAmount }) => balanceAmount > 0) ?? lines[0])?.feeComponentId ?? ''

interface PaymentStart extends Pick<PaymentForm, 'feeComponentId' | 'paidOn'> {
  /** Without it, nothing is taken until somebody has typed an amount. */
  offersDue: boolean
}

/** A payment of all that is due for one fee. */
export function blankPayment(
  { lines }: Pick<StudentFeeAccountDto, 'lines'>,
  { feeComponentId, paidOn, offersDue }: PaymentStart,
): PaymentForm {
  const line = lines.find((each) => each.feeComponentId === feeComponentId) ?? lines[0]
  return {
    feeComponentId: line?.feeComponentId ?? '',
    amount: offersDue ? amountToPay(line?.balanceAmount) : null,
    method: 'cash',
    paidOn,
    note: '',
  }
}

export const paymentErrors = ({
  feeComponentId,
  amount,
  method,
  paidOn,
  note,
}: PaymentForm): FieldErrors<PaymentForm> => ({
  feeComponentId: !feeComponentId && 'Select a fee category',
  amount: !amount && 'Enter a payment amount greater than zero',
  paidOn: !paidOn && 'Enter the payment date',
  note: needsReference(method) && !note.trim() && 'Transaction ID / note is required',
})

type Money = Pick<PaymentForm, 'amount' | 'method' | 'paidOn'> & { note?: string | null }

/** Cash looks alike. Other references are other money. */
const isSameMoney = (one: Partial<Money>, other: Money) =>
  one.amount === other.amount &&
  one.method === other.method &&
  one.paidOn === other.paidOn &&
  (!needsReference(other.method) || one.note?.trim() === other.note?.trim())

const moneyOf = ({ amount, method, paidAt, note }: FeePaymentRecord): Money => ({
  amount,
  method,
  paidOn: paidAt,
  note,
})

/**
 * Where a payment stands that may be the same money: a window that was closed while it was on its way does not tell
 * whether it arrived. `waiting` is on this device only.
 */
export function takenAlready(
  payment: Money,
  payments: readonly FeePaymentRecord[],
  waiting: readonly { fields: Partial<Money> }[],
): string | undefined {
  const known = payments.find((each) => isSameMoney(moneyOf(each), payment))
  if (known) return `${known.receiptNo} is for the same amount, recorded on ${shortMoment(known.recordedAt)}.`
  const waits = waiting.some(({ fields }) => isSameMoney(fields, payment))
  return waits ? 'A payment of this amount is already waiting on this device.' : undefined
}

/** The receipt before it that was written for the same money in the same minute, as nobody means to do. */
export const repeatedReceipt = (payments: readonly FeePaymentRecord[], payment: FeePaymentRecord) =>
  payments.find(
    (known) =>
      known.receiptNo < payment.receiptNo &&
      Math.abs(Date.parse(payment.recordedAt) - Date.parse(known.recordedAt)) < MINUTE_MS &&
      isSameMoney(moneyOf(known), moneyOf(payment)),
  )?.receiptNo

/** The service has a payment that the clerk has not seen. */
export class PaidMeanwhileError extends Error {}

const receiptWords = ({ amount, receiptNo }: FeePaymentDto) => `${formatInr(amount)} (${receiptNo})`

/**
 * Records a payment unless the service has one that the clerk has not seen: another tab, a colleague or an answer that
 * was lost may have recorded the same money. What comes in at the same moment is found afterwards; browsers themselves
 * send a request again when its connection breaks.
 */
export async function takePayment(payer: Payer, payment: PaymentForm, seen: readonly FeePaymentRecord[]) {
  const recorded = isDeviceOnline() ? await readPayments(payer) : undefined
  const unseen = recorded?.find(({ id }) => !seen.some((known) => known.id === id))
  if (unseen) {
    throw new PaidMeanwhileError(
      `Not recorded: ${receiptWords(unseen)} has just been recorded for this student. Check what is still due.`,
    )
  }
  const before = recorded?.map(({ id }) => id)
  const taken = await recordFeePayment({ ...payer, ...payment, amount: payment.amount ?? 0, before })
  const now = before ? await readPayments(payer).catch(() => []) : []
  const twin = now.find(({ id, amount }) => id !== taken.id && amount === taken.amount && !before?.includes(id))
  if (!twin) return taken
  // Both counters may read this, and must not void both.
  const [, later] = [taken.receiptNo, twin.receiptNo].sort()
  throw new PaidMeanwhileError(
    `Recorded as ${taken.receiptNo}, but ${receiptWords(twin)} was recorded at the same time. If it is the same payment, void ${later}.`,
  )
}

async function readPayments({ feePlanId: planId, studentId }: Payer) {
  return listFeePayments({ planId, studentId }, getServiceClient()).catch((error: Error) => {
    // Nothing was sent, and the clerk should not have to wonder.
    throw new Error(`Not recorded: ${error.message}`)
  })
}
