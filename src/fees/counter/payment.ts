import { getServiceClient } from '../../core/api/admin.ts'
import { SessionOverError } from '../../core/api/error.ts'
import type { Rupees, Uuid } from '../../core/api/wireTypes.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { formatInr } from '../../core/format/money.ts'
import { isDeviceOnline } from '../../core/online.ts'
import { MINUTE_MS } from '../../core/timing/durations.ts'
import type { FeePaymentRecord } from '../../data/fees/feeSnapshot.ts'
import {
  type FeePaymentDto,
  listFeePayments,
  type PaymentMethod,
  type StudentFeeAccountDto,
} from '../../data/fees/fees.ts'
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

/** The suggested amount, or null for an empty field: a prefilled 0 could be mistaken for an amount. */
export const amountToPay = (due: Rupees | undefined) => (due && due > 0 ? due : null)

/** The first fee that is still due, else the first one. */
export const feeToPay = ({ lines }: Pick<StudentFeeAccountDto, 'lines'>): Uuid =>
  (lines.find(({ balanceAmount }) => balanceAmount > 0) ?? lines[0])?.feeComponentId ?? ''

interface PaymentStart extends Pick<PaymentForm, 'feeComponentId' | 'paidOn'> {
  /** Whether to suggest the balance. If false, the amount starts empty. */
  offersDue: boolean
}

/** The initial values of the payment form for one fee. */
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

/** Whether two payments are probably the same one. The references are compared too, except for cash, which has none. */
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
 * Returns a warning if a recorded or waiting payment may be the same money. The user may have closed the window before
 * the response arrived. `waiting` are payments in the offline queue.
 */
export function duplicatePaymentWarning(
  payment: Money,
  payments: readonly FeePaymentRecord[],
  waiting: readonly { fields: Partial<Money> }[],
): string | undefined {
  const known = payments.find((each) => isSameMoney(moneyOf(each), payment))
  if (known) return `${known.receiptNo} is for the same amount, recorded on ${shortMoment(known.recordedAt)}.`
  const waits = waiting.some(({ fields }) => isSameMoney(fields, payment))
  return waits ? 'A payment of this amount is already waiting on this device.' : undefined
}

/**
 * Returns a warning if the amount is above the balance of its fee. Such a payment is allowed, but may be a typing
 * error.
 */
export function overpaymentWarning(
  { feeComponentId, amount }: Pick<PaymentForm, 'feeComponentId' | 'amount'>,
  { lines }: Pick<StudentFeeAccountDto, 'lines'>,
): string | undefined {
  const line = lines.find((each) => each.feeComponentId === feeComponentId)
  if (!line || !amount || amount <= line.balanceAmount) return undefined
  return line.balanceAmount > 0
    ? `Only ${formatInr(line.balanceAmount)} is due for ${line.name}.`
    : `Nothing is due for ${line.name}.`
}

/** The number of an earlier receipt for the same money within a minute. The payment is then probably a duplicate. */
export const repeatedReceipt = (payments: readonly FeePaymentRecord[], payment: FeePaymentRecord) =>
  payments.find(
    (known) =>
      known.receiptNo < payment.receiptNo &&
      Math.abs(Date.parse(payment.recordedAt) - Date.parse(known.recordedAt)) < MINUTE_MS &&
      isSameMoney(moneyOf(known), moneyOf(payment)),
  )?.receiptNo

/** Thrown when the service has a payment that the user has not seen. */
export class PaidMeanwhileError extends Error {
  /** Whether the payment that the user has just entered was recorded too. */
  readonly isRecorded: boolean

  constructor(message: string, { isRecorded }: { isRecorded: boolean }) {
    super(message)
    this.isRecorded = isRecorded
  }
}

const receiptWords = ({ amount, receiptNo }: FeePaymentDto) => `${formatInr(amount)} (${receiptNo})`

/**
 * Records a payment unless the service has one that the user has not seen: another tab, a colleague or a request whose
 * response was lost may have recorded the same money. Payments recorded at the same moment are detected afterwards,
 * because browsers may resend a request when its connection breaks.
 */
export async function takePayment(payer: Payer, payment: PaymentForm, seen: readonly FeePaymentRecord[]) {
  const input = { ...payer, ...payment, amount: payment.amount ?? 0 }
  const recorded = isDeviceOnline()
    ? await readPayments(payer).catch(async (error: Error) => {
        // Queues the payment, and throws an error that says so.
        if (error instanceof SessionOverError) await recordFeePayment(input)
        throw new Error(`Not recorded: ${error.message}`)
      })
    : undefined
  const unseen = recorded?.find(({ id }) => !seen.some((known) => known.id === id))
  if (unseen) {
    throw new PaidMeanwhileError(
      `Not recorded: ${receiptWords(unseen)} has just been recorded for this student. Check what is still due.`,
      { isRecorded: false },
    )
  }
  const before = recorded?.map(({ id }) => id)
  const taken = await recordFeePayment({ ...input, before })
  const now = before ? await readPayments(payer).catch(() => []) : []
  const duplicatePayment = now.find(
    ({ id, amount }) => id !== taken.id && amount === taken.amount && !before?.includes(id),
  )
  if (!duplicatePayment) return taken
  // Both counters may see this message, so it names one receipt to avoid voiding both.
  const [, later] = [taken.receiptNo, duplicatePayment.receiptNo].sort()
  throw new PaidMeanwhileError(
    `Recorded as ${taken.receiptNo}, but ${receiptWords(duplicatePayment)} was recorded at the same time. If it is the same payment, void ${later}.`,
    { isRecorded: true },
  )
}

const readPayments = ({ feePlanId: planId, studentId }: Payer) =>
  listFeePayments({ planId, studentId }, getServiceClient())
