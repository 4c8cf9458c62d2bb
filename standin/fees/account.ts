/*
 * Computes a student's fee account from the plan's components, the student's concessions and the
 * payments. `billedLines` decides what is owed, `withPayments` spreads the money over those lines,
 * and `feeAccount` derives the totals and status. Nothing is stored: each call calculates the
 * account again, so a voided payment or changed concession shows at once.
 */
import type { StudentFeeAccountDto, StudentFeeLineDto } from '../../src/data/fees/fees.ts'
import type { World } from '../world.ts'
import type { FeeComponent, FeeConcession, FeePayment } from './rows.ts'

/** What a student of a class is billed: one line for each fee that has an amount, or a concession. */
export function billedLines(components: FeeComponent[], concessions: FeeConcession[], classId: string) {
  return components
    .filter(
      ({ active, assignedToAll, assignedClassIds }) => active && (assignedToAll || assignedClassIds.includes(classId)),
    )
    .flatMap(({ id, name, classAmounts }): StudentFeeLineDto[] => {
      const defaultAmount = classAmounts[classId] ?? 0
      const concession = concessions.find(({ feeComponentId }) => feeComponentId === id)
      // A fee without an amount for this class disappears, unless a concession exists. Even a
      // concession of 0 keeps the line, so the page can show that it was overridden.
      if (defaultAmount === 0 && !concession) return []
      // `??` lets a concession of 0 count: a default of 2000 then becomes 0, where `||` would
      // restore the 2000.
      const amount = concession?.amount ?? defaultAmount
      return [
        {
          feeComponentId: id,
          name,
          defaultAmount,
          amount,
          paidAmount: 0,
          balanceAmount: amount,
          overridden: concession !== undefined,
          note: concession?.note ?? null,
        },
      ]
    })
}

export const sumOf = (amounts: { amount: number }[]) => amounts.reduce((sum, { amount }) => sum + amount, 0)

/**
 * Returns the billed lines with their paid amounts. A payment first pays the fee for which it was made. Anything left
 * over pays the other lines, from the top.
 */
function withPayments(billed: StudentFeeLineDto[], payments: FeePayment[]): StudentFeeLineDto[] {
  let left = sumOf(payments)
  // Returns a new line and lowers the shared `left` by what the line took. The share never exceeds
  // the line's balance, so a balance cannot fall below zero.
  const pay = (line: StudentFeeLineDto, money: number) => {
    const share = Math.min(money, line.balanceAmount)
    left -= share
    return { ...line, paidAmount: line.paidAmount + share, balanceAmount: line.balanceAmount - share }
  }
  // The first pass must finish before the second reads `left`. With Tuition 1000, Books 500 and a
  // payment of 700 for Books, the first pass gives Books 500 and leaves 200, which the second
  // gives to Tuition. Money for a fee that is no longer billed also reaches the other lines this
  // way. Whatever exceeds the whole bill appears in no line.
  return billed
    .map((line) => pay(line, sumOf(payments.filter(({ feeComponentId }) => feeComponentId === line.feeComponentId))))
    .map((line) => pay(line, left))
}

export function feeAccount(world: World, feePlanId: string, studentId: string, classId: string): StudentFeeAccountDto {
  const ofStudent = { feePlanId, studentId }
  // Voided payments are left out here, so they count in neither the totals nor the lines.
  const payments = world.feePayments.where({ ...ofStudent, voidedAt: null })
  const billed = billedLines(world.feeComponents.where({ feePlanId }), world.feeConcessions.where(ofStudent), classId)
  const billedAmount = sumOf(billed)
  const paidAmount = sumOf(payments)
  const dueAmount = Math.max(0, billedAmount - paidAmount)
  // An account with nothing billed is not settled, so without payments its status is `due`.
  const isSettled = billedAmount > 0 && dueAmount === 0
  return {
    billedAmount,
    paidAmount,
    dueAmount,
    status: isSettled ? 'paid' : paidAmount > 0 ? 'partial' : 'due',
    lines: withPayments(billed, payments),
  }
}
