import type { IsoTime, Rupees, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../core/query/useAdminQuery.ts'
import { listClasses } from './classes.ts'
import { type FeeClassIds, feeClassIds, feeClassKey, feeClassLabel, type LabelledClass } from './feeClassLabels.ts'
import {
  type FeeComponentDto,
  type FeeConcessionDto,
  type FeePaymentDto,
  type FeePlanDto,
  listFeeComponents,
  listFeeConcessions,
  listFeePayments,
  listFeePlans,
  type PaymentMethod,
} from './fees.ts'
import { type AdminLoadResult, loadForInstitute } from './loading.ts'
import { loadStudentsDirectory, type StudentDto, studentDtosToListItems } from './students.ts'

/** A kind of fee. Its amounts stand in `classDefaults`. */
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
  /** Class label → category id → amount. */
  classDefaults: Record<string, Record<Uuid, Rupees>>
  publish: FeePublishState
  overrides: FeeOverride[]
  /** Student id → what was paid in all. */
  collections: Record<Uuid, Rupees>
  payments: FeePaymentRecord[]
  transportStopFees: Record<string, Rupees>
}

type Payer = Pick<FeePaymentRecord, 'studentName' | 'classKey'>

/** The newest published plan of the year, else its newest draft. Without a year, of all years. */
export function pickFeePlan(plans: FeePlanDto[], academicYearId?: Uuid): FeePlanDto | null {
  const candidates = plans.filter((plan) => !academicYearId || plan.academicYearId === academicYearId)
  const published = candidates.filter(({ status }) => status === 'published')
  const [first, ...others] = published.length > 0 ? published : candidates
  return first ? others.reduce((newest, plan) => (plan.updatedAt > newest.updatedAt ? plan : newest), first) : null
}

function payersById(students: StudentDto[]): Map<Uuid, Payer> {
  const payers = studentDtosToListItems(students).map(
    ({ id, name, classLabel }) => [id, { studentName: name, classKey: feeClassKey(classLabel) || '—' }] as const,
  )
  return new Map(payers)
}

interface FeeRecords {
  plan: FeePlanDto
  components: FeeComponentDto[]
  concessions: FeeConcessionDto[]
  payments: FeePaymentDto[]
  classLabels: LabelledClass[]
  studentLookup?: ReadonlyMap<Uuid, Payer>
}

type LabelOf = (classId: Uuid) => string

function defaultsByClass(components: FeeComponentDto[], classLabels: LabelledClass[], labelOf: LabelOf) {
  const defaults: FeeSnapshot['classDefaults'] = {}
  for (const { id, classAmounts } of components)
    for (const [classId, amount] of Object.entries(classAmounts)) {
      const amounts = (defaults[labelOf(classId)] ??= {})
      amounts[id] = amount
    }
  for (const { label } of classLabels) if (label.trim()) defaults[label] ??= {}
  return defaults
}

function paidByStudent(payments: FeePaymentDto[]) {
  const collections: FeeSnapshot['collections'] = {}
  for (const { studentId, amount } of payments) collections[studentId] = (collections[studentId] ?? 0) + amount
  return collections
}

function publishState({ status, publishScope, publishedClassIds, publishedAt }: FeePlanDto, labelOf: LabelOf) {
  const scope: FeePublishState['scope'] =
    publishScope === 'institute'
      ? { type: 'institute' }
      : { type: 'classes', classKeys: publishedClassIds.map(labelOf) }
  return { status, scope, publishedAt }
}

export function buildFeeSnapshot(records: FeeRecords): FeeSnapshot {
  const { plan, components, concessions, payments, classLabels, studentLookup } = records
  const labels = new Map(classLabels.map(({ id, label }) => [id, label]))
  // The class may be gone; its id then stays visible.
  const labelOf = (classId: Uuid) => labels.get(classId) ?? classId
  return {
    version: 1,
    categories: components.map(({ id, kind, name, active, assignedToAll, assignedClassIds }) => ({
      id,
      key: kind,
      name,
      active,
      assignedToAll,
      assignedClassKeys: assignedClassIds.map(labelOf),
    })),
    classDefaults: defaultsByClass(components, classLabels, labelOf),
    publish: publishState(plan, labelOf),
    overrides: concessions.map(({ id, studentId, feeComponentId, amount, note, updatedAt }) => ({
      id,
      studentId,
      categoryId: feeComponentId,
      amount,
      note: note ?? undefined,
      updatedAt,
    })),
    collections: paidByStudent(payments),
    payments: payments.map(({ id, receiptNo, studentId, amount, method, note, paidOn, createdAt }) => ({
      id,
      receiptNo,
      studentId,
      ...(studentLookup?.get(studentId) ?? { studentName: '—', classKey: '—' }),
      amount,
      method,
      note: note ?? undefined,
      paidAt: paidOn,
      recordedAt: createdAt,
    })),
    transportStopFees: {},
  }
}

type Fees = FeeClassIds & { snapshot: FeeSnapshot; planId: Uuid }
type FeesSnapshotResult = AdminLoadResult<Fees, FeeClassIds & { snapshot: null; planId: null }>

async function readFees(instituteId: Uuid, academicYearId: Uuid | undefined): Promise<Fees | null> {
  const [plans, classesOfYear, students] = await Promise.all([
    listFeePlans({ instituteId }),
    listClasses({ instituteId, academicYearId }),
    loadStudentsDirectory(instituteId),
  ])
  const plan = pickFeePlan(plans, academicYearId)
  if (!plan) return null

  const isBareYear = academicYearId !== undefined && classesOfYear.length === 0
  const classes = isBareYear ? await listClasses({ instituteId }) : classesOfYear
  const planId = plan.id
  const [components, concessions, payments] = await Promise.all([
    listFeeComponents({ planId }),
    listFeeConcessions({ planId }),
    listFeePayments({ planId }),
  ])
  const classLabels = classes.map(feeClassLabel)
  const studentLookup = payersById(students)
  const snapshot = buildFeeSnapshot({ plan, components, concessions, payments, classLabels, studentLookup })
  return { snapshot, planId, ...feeClassIds(classLabels) }
}

/** Without a year, the newest plan of all years is read. */
export async function loadFeesSnapshot(
  instituteId: Uuid | null,
  academicYearId?: Uuid | null,
): Promise<FeesSnapshotResult> {
  const nothing = { snapshot: null, planId: null, ...feeClassIds([]) }
  const load = (id: Uuid) => readFees(id, academicYearId?.trim() || undefined)
  return loadForInstitute(instituteId, nothing, load, 'Failed to load fees')
}

/** Null or "" for the year: it is still to be chosen. */
export const feesSnapshotQuery = (
  instituteId: Uuid | null,
  academicYearId?: Uuid | null,
  enabled = true,
  extra?: Partial<AdminQuery<FeesSnapshotResult>>,
): AdminQuery<FeesSnapshotResult> => ({
  queryKey: adminQueryKeys.fees(instituteId, academicYearId || undefined),
  queryFn: () => loadFeesSnapshot(instituteId, academicYearId),
  enabled: instituteEnabled(instituteId, enabled) && academicYearId !== null && academicYearId !== '',
  ...extra,
})

export const useFeesSnapshotQuery = adminQueryHook(feesSnapshotQuery)
