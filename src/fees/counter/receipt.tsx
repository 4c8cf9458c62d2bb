import type { Rupees } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { formatInr } from '../../core/format/money.ts'
import type { FeePaymentRecord } from '../../data/fees/feeSnapshot.ts'
import { downloadTextToDevice } from '../../shell/download.ts'
import { printDocument } from '../../shell/print/printDocument.ts'
import { PAYMENT_METHOD_LABELS } from './paymentMethods.ts'

/** Details on the receipt besides the payment. Missing ones are left out. */
export interface FeeReceiptContext {
  instituteName?: string
  /** Optional. The database id is no replacement, as it means nothing to parents. */
  admissionNumber?: string | null
  billed?: Rupees
  paidTotal?: Rupees
  due?: Rupees
}

const headingOf = ({ instituteName }: FeeReceiptContext) => instituteName?.trim() || 'Tavrin Institute'

function receiptRows(payment: FeePaymentRecord, { admissionNumber, billed, paidTotal, due }: FeeReceiptContext) {
  const sum = (label: string, amount: Rupees | undefined): [string, string][] =>
    amount === undefined ? [] : [[label, formatInr(amount)]]
  return [
    ['Receipt No.', payment.receiptNo],
    ['Date', formatShortDate(payment.paidAt)],
    ['Student', payment.studentName],
    ...(admissionNumber?.trim() ? [['Student ID', admissionNumber.trim()]] : []),
    ['Class', payment.classKey],
    ['Amount paid', formatInr(payment.amount)],
    ['Mode', PAYMENT_METHOD_LABELS[payment.method] ?? payment.method],
    ...(payment.note ? [['Note', payment.note]] : []),
    ...sum('Total fees', billed),
    ...sum('Paid to date', paidTotal),
    ...sum('Balance due', due),
  ] as [label: string, value: string][]
}

export function formatFeeReceiptText(payment: FeePaymentRecord, context: FeeReceiptContext = {}): string {
  const lines = [
    headingOf(context),
    'OFFICIAL FEE RECEIPT',
    '='.repeat(40),
    ...receiptRows(payment, context).map(([label, value]) => `${label.padEnd(12)}: ${value}`),
    '-'.repeat(40),
    'Paid offline at the school office.',
    'This is a computer-generated receipt.',
    '='.repeat(40),
  ]
  return `${lines.join('\n')}\n`
}

/** Downloads the receipt as a text file and returns the name of the file. */
export const downloadFeeReceipt = (payment: FeePaymentRecord, context?: FeeReceiptContext) =>
  downloadTextToDevice(`${payment.receiptNo}.txt`, formatFeeReceiptText(payment, context)).filename

/** Throws if the browser blocks the print window. */
export function printFeeReceipt(payment: FeePaymentRecord, context: FeeReceiptContext = {}): void {
  printDocument({
    thing: 'receipt',
    title: payment.receiptNo,
    content: (
      <>
        <h1>{headingOf(context)}</h1>
        <p>Official fee receipt</p>
        <table>
          <tbody>
            {receiptRows(payment, context).map(([label, value]) => (
              <tr key={label}>
                <th scope="row">{label}</th>
                <td>{value}</td>
              </tr>
            ))}
          </tbody>
        </table>
        <p>Paid offline at the school office. Computer-generated receipt.</p>
      </>
    ),
  })
}
