import type { Rupees, Uuid } from '../../core/api/wireTypes.ts'
import { inClassOrder } from '../classes/classNames.ts'
import type { FeeCategory, FeePaymentRecord, FeeSnapshot } from './feeSnapshot.ts'
import { NONE } from './feeStudents.ts'
import type { StudentFeeAccountDto } from './fees.ts'

/** The student whose fees are calculated. */
interface FeePayer {
  studentId: Uuid
  classKey: string
}

/** One fee on a student's bill. */
interface FeeLine {
  categoryId: Uuid
  categoryKey: FeeCategory['key']
  name: string
  /** The amount that the class pays for this fee, or 0 if none is set. */
  defaultAmount: Rupees
  /** What this student is billed. */
  amount: Rupees
  /** Whether a concession replaced the amount of the class. */
  overridden: boolean
  /** Note on the concession. */
  note?: string
}

export type FeeStatus = StudentFeeAccountDto['status']

export interface FeeStatement extends FeePayer {
  lines: FeeLine[]
  billed: Rupees
  /** May be more than `billed`. */
  paid: Rupees
  due: Rupees
  status: FeeStatus
  /** The newest first. */
  payments: FeePaymentRecord[]
}

export interface FeeCollectionSummary {
  totalFees: Rupees
  paid: Rupees
  due: Rupees
  /** Whole percent. */
  collectionRate: number
  studentCount: number
  fullyPaidCount: number
  partiallyPaidCount: number
  unpaidCount: number
}

interface FeeLineOptions {
  /** Whether to leave out fees that parents cannot see yet. Defaults to true. */
  requirePublished?: boolean
}

export const isFeeSnapshotPublished = ({ publish }: FeeSnapshot) => publish.status === 'published'

/** The keys of the classes that fee screens show, in the order of classes. */
export const listFeeClassKeys = ({ classDefaults }: FeeSnapshot) => [...classDefaults.keys()].sort(inClassOrder)

const isPublishedFor = (snapshot: FeeSnapshot, classKey: string) => {
  const { scope } = snapshot.publish
  return isFeeSnapshotPublished(snapshot) && (scope.type === 'institute' || scope.classKeys.includes(classKey))
}

export function listStudentFeeLines(
  snapshot: FeeSnapshot,
  { studentId, classKey }: FeePayer,
  { requirePublished = true }: FeeLineOptions = {},
): FeeLine[] {
  if (requirePublished && !isPublishedFor(snapshot, classKey)) return []
  const defaults = snapshot.classDefaults.get(classKey) ?? {}
  const overrides = snapshot.overrides.filter((override) => override.studentId === studentId)
  return snapshot.categories.flatMap(({ id, key, name, active, assignedToAll, assignedClassKeys }) => {
    if (!active || !(assignedToAll || assignedClassKeys.includes(classKey))) return []
    const defaultAmount = defaults[id] ?? 0
    const override = overrides.findLast(({ categoryId }) => categoryId === id)
    // A concession of 0 still appears on the bill.
    if (defaultAmount <= 0 && !override) return []
    return {
      categoryId: id,
      categoryKey: key,
      name,
      defaultAmount,
      amount: override?.amount ?? defaultAmount,
      overridden: override !== undefined,
      note: override?.note,
    }
  })
}

const billOf = (lines: FeeLine[]) => lines.reduce((sum, { amount }) => sum + amount, 0)
const paidBy = ({ collections }: FeeSnapshot, studentId: Uuid) => Math.max(0, Math.round(collections[studentId] ?? 0))

function statusOf(billed: Rupees, paid: Rupees): FeeStatus {
  if (billed > 0 && paid >= billed) return 'paid'
  return paid > 0 ? 'partial' : 'due'
}

export const newestPaymentsFirst = (payments: readonly FeePaymentRecord[]) =>
  payments.toSorted((a, b) => b.paidAt.localeCompare(a.paidAt) || b.recordedAt.localeCompare(a.recordedAt))

export function buildStudentFeeStatement(
  snapshot: FeeSnapshot,
  student: FeePayer,
  options?: FeeLineOptions,
): FeeStatement {
  const lines = listStudentFeeLines(snapshot, student, options)
  const billed = billOf(lines)
  const paid = paidBy(snapshot, student.studentId)
  return {
    ...student,
    lines,
    billed,
    paid,
    due: Math.max(0, billed - paid),
    status: statusOf(billed, paid),
    payments: newestPaymentsFirst(snapshot.payments.filter(({ studentId }) => studentId === student.studentId)),
  }
}

/**
 * Totals of collected and outstanding fees, including unpublished ones. What a student overpaid does not reduce what
 * others owe.
 */
export function summarizeFeeCollection(snapshot: FeeSnapshot, students: readonly FeePayer[]): FeeCollectionSummary {
  const bills = students
    .filter(({ classKey }) => classKey !== NONE)
    .map((student) => {
      const billed = billOf(listStudentFeeLines(snapshot, student, { requirePublished: false }))
      return { billed, collected: Math.min(billed, paidBy(snapshot, student.studentId)) }
    })
  const totalFees = bills.reduce((sum, { billed }) => sum + billed, 0)
  const paid = bills.reduce((sum, { collected }) => sum + collected, 0)
  const payable = bills.filter(({ billed }) => billed > 0)
  const fullyPaidCount = payable.filter(({ billed, collected }) => collected >= billed).length
  const unpaidCount = payable.filter(({ collected }) => collected === 0).length
  return {
    totalFees,
    paid,
    due: totalFees - paid,
    collectionRate: totalFees > 0 ? Math.round((paid / totalFees) * 100) : 0,
    studentCount: bills.length,
    fullyPaidCount,
    partiallyPaidCount: payable.length - fullyPaidCount - unpaidCount,
    unpaidCount,
  }
}
