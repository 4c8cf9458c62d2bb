import { expect, test } from 'vitest'
import type { FeePaymentRecord } from '../../data/fees/feeSnapshot.ts'
import { formatFeeReceiptText } from './receipt.tsx'

const payment: FeePaymentRecord = {
  id: 'p1',
  receiptNo: 'RCP-2026-1001',
  studentId: 's1',
  studentName: 'Asha <Rao> & Sons',
  classKey: 'Class 7',
  amount: 12_000,
  method: 'cash',
  paidAt: '2026-06-05',
  recordedAt: '2026-06-05T05:00:00Z',
}

test('a receipt tells the payment and what is still due, in one column', () => {
  const context = {
    instituteName: 'Neemgrove School',
    admissionNumber: 'NG-17',
    billed: 12_000,
    paidTotal: 12_000,
    due: 0,
  }
  expect(formatFeeReceiptText(payment, context)).toBe(`Neemgrove School
OFFICIAL FEE RECEIPT
========================================
Receipt No. : RCP-2026-1001
Date        : 5 Jun 2026
Student     : Asha <Rao> & Sons
Student ID  : NG-17
Class       : Class 7
Amount paid : ₹12,000
Mode        : Cash
Total fees  : ₹12,000
Paid to date: ₹12,000
Balance due : ₹0
----------------------------------------
Paid offline at the school office.
This is a computer-generated receipt.
========================================
`)
})

test('without totals, a school and an admission number the receipt has fewer lines, and no id of the database', () => {
  const lines = formatFeeReceiptText({ ...payment, method: 'cheque', note: '000417' }).split('\n')
  expect(lines[0]).toBe('Tavrin Institute')
  expect(lines.slice(5, 11)).toEqual([
    'Student     : Asha <Rao> & Sons',
    'Class       : Class 7',
    'Amount paid : ₹12,000',
    'Mode        : Cheque',
    'Note        : 000417',
    '-'.repeat(40),
  ])
})
