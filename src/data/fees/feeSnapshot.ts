import type { IsoTime, Rupees, Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { byId } from '../byId.ts'
import type { LabelledClass } from './feeClassLabels.ts'
import type { FeeRecords } from './feeRecords.ts'
import type { FeeStudentRow } from './feeStudents.ts'
import type { FeeComponentDto, FeePaymentDto, FeePlanDto, PaymentMethod } from './fees.ts'

/** A kind of fee. Its amounts are in `classDefaults`. */
export interface FeeCategory {
  id: Uuid
  key: FeeComponentDto['kind']
  name: string
  active: boolean
  assignedToAll: boolean
  assignedClassKeys: string[]
}

export interface FeePublishState {
  status: FeePlanDto['status']
  scope: { type: 'institute' } | { type: 'classes'; classKeys: string[] }
  publishedAt: IsoTime | null
}

/** Replaces one category's amount for one student. */
export interface FeeOverride {
  id: Uuid
  studentId: Uuid
  categoryId: Uuid
  amount: Rupees
  note?: string
  updatedAt: IsoTime
}

export interface FeePaymentRecord {
  id: Uuid
  receiptNo: string
  studentId: Uuid
  studentName: string
  classKey: string
  amount: Rupees
  method: PaymentMethod
  note?: string
  paidAt: DateKey
  recordedAt: IsoTime
}

/** The fees of a year as the fee desk works with them: by class label, not by class id. */
export interface FeeSnapshot {
  version: 1
  categories: FeeCategory[]
  /** Class label → category id → amount. A `Map`, because users could name a class "constructor". */
  classDefaults: ReadonlyMap<string, Readonly<Record<Uuid, Rupees>>>
  publish: FeePublishState
  overrides: FeeOverride[]
  /** Student id → total amount paid. */
  collections: Record<Uuid, Rupees>
  payments: FeePaymentRecord[]
  transportStopFees: Record<string, Rupees>
}

type PayingStudent = Pick<FeeStudentRow, 'id' | 'name' | 'classKey'>

interface Names {
  /** The classes of the academic year that the fees are for. */
  classLabels: LabelledClass[]
  /** The classes of other years. */
  otherClasses?: LabelledClass[]
  students?: readonly PayingStudent[]
  payments?: FeePaymentDto[]
}

type LabelOf = (classId: Uuid) => string
type ClassAmounts = FeeSnapshot['classDefaults']

const namesById = (classes: LabelledClass[] = []) => new Map(classes.map(({ id, label }) => [id, label]))

/** Leaves out the classes that `labelOf` does not know. */
function amountsByClass(components: FeeComponentDto[], labelOf: (classId: Uuid) => string | undefined) {
  const byClass = new Map<string, Record<Uuid, Rupees>>()
  for (const { id, classAmounts } of components)
    for (const [classId, amount] of Object.entries(classAmounts ?? {})) {
      const label = labelOf(classId)
      if (label !== undefined) byClass.set(label, { ...byClass.get(label), [id]: amount })
    }
  return byClass
}

/**
 * Returns the amounts that were entered for classes of other years. Those classes were offered while the year had none
 * of its own. The amounts are on no student's bill.
 */
export const amountsOfOtherClasses = ({ components }: FeeRecords, otherClasses: LabelledClass[]): ClassAmounts => {
  const labels = namesById(otherClasses)
  return amountsByClass(components, (classId) => labels.get(classId))
}

function paidByStudent(payments: FeePaymentDto[]) {
  const collections: FeeSnapshot['collections'] = {}
  for (const { studentId, amount } of payments) collections[studentId] = (collections[studentId] ?? 0) + (amount ?? 0)
  return collections
}

function publishState({ status, publishScope, publishedClassIds, publishedAt }: FeePlanDto, labelOf: LabelOf) {
  const scope: FeePublishState['scope'] =
    publishScope === 'institute'
      ? { type: 'institute' }
      : { type: 'classes', classKeys: (publishedClassIds ?? []).map(labelOf) }
  return { status, scope, publishedAt }
}

export const paymentRecord = (payment: FeePaymentDto, student: PayingStudent | undefined): FeePaymentRecord => ({
  id: payment.id,
  receiptNo: payment.receiptNo ?? '—',
  studentId: payment.studentId,
  studentName: student?.name ?? '—',
  classKey: student?.classKey ?? '—',
  amount: payment.amount ?? 0,
  method: payment.method ?? 'other',
  note: payment.note ?? undefined,
  paidAt: payment.paidOn ?? '',
  recordedAt: payment.createdAt ?? '',
})

export function buildFeeSnapshot(
  records: FeeRecords,
  { classLabels, otherClasses, students = [], payments = [] }: Names,
): FeeSnapshot {
  const { plan, components, concessions } = records
  const [ofYear, ofOthers] = [namesById(classLabels), namesById(otherClasses)]
  // Show the id of a class that no longer exists.
  const labelOf = (classId: Uuid) => ofYear.get(classId) ?? ofOthers.get(classId) ?? classId
  const classDefaults = amountsByClass(components, (id) => (ofOthers.has(id) ? undefined : labelOf(id)))
  for (const { label } of classLabels) if (label.trim() && !classDefaults.has(label)) classDefaults.set(label, {})
  let paymentRecords: FeePaymentRecord[] | undefined
  return {
    version: 1,
    categories: components.map(({ id, kind, name, active, assignedToAll, assignedClassIds }) => ({
      id,
      key: kind,
      name: name?.trim() || 'Fee',
      // A fee is billed unless the service marks it as inactive.
      active: active ?? true,
      assignedToAll: assignedToAll ?? !assignedClassIds,
      assignedClassKeys: (assignedClassIds ?? []).map(labelOf),
    })),
    classDefaults,
    publish: publishState(plan, labelOf),
    overrides: concessions.flatMap(({ id, studentId, feeComponentId, amount, note, updatedAt }) =>
      // A concession without an amount has no effect: the student pays the amount of the class.
      amount == null
        ? []
        : { id, studentId, categoryId: feeComponentId, amount, note: note ?? undefined, updatedAt: updatedAt ?? '' },
    ),
    collections: paidByStudent(payments),
    // Build the payment records on first use, because there are many and most screens only need the totals.
    get payments() {
      if (paymentRecords) return paymentRecords
      const payers = byId(students)
      paymentRecords = payments.map((payment) => paymentRecord(payment, payers.get(payment.studentId)))
      return paymentRecords
    },
    transportStopFees: {},
  }
}
