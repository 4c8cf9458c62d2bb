import { getAdminApiClient } from '../../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Rupees, Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'

export type PaymentMethod = 'cash' | 'upi_office' | 'cheque' | 'bank_transfer' | 'other'

/** The fees of one academic year. */
export interface FeePlanDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  status: 'draft' | 'published'
  publishScope: 'institute' | 'classes'
  /** Empty when published to the whole institute. */
  publishedClassIds: Uuid[]
  publishedAt: IsoTime | null
  updatedAt: IsoTime
}

/** One kind of fee, with one amount per class. */
export interface FeeComponentDto {
  id: Uuid
  feePlanId: Uuid
  kind: 'tuition' | 'books' | 'transport' | 'custom'
  name: string
  active: boolean
  assignedToAll: boolean
  assignedClassIds: Uuid[]
  /** Class id → amount. */
  classAmounts: Record<Uuid, Rupees>
}

/** Replaces the amount of one component for one student. */
export interface FeeConcessionDto {
  id: Uuid
  feePlanId: Uuid
  studentId: Uuid
  feeComponentId: Uuid
  /** The new amount, not the discount; 0 is allowed. */
  amount: Rupees
  note: string | null
  updatedAt: IsoTime
}

export interface FeePaymentDto {
  id: Uuid
  feePlanId: Uuid
  /** "RCP-2026-1001", given by the service. */
  receiptNo: string
  studentId: Uuid
  classId: Uuid
  feeComponentId: Uuid
  amount: Rupees
  method: PaymentMethod
  note: string | null
  paidOn: DateKey
  createdAt: IsoTime
}

export interface StudentFeeLineDto {
  feeComponentId: Uuid
  name: string
  /** The amount that the class pays for this fee, or 0 if none is set. */
  defaultAmount: Rupees
  /** What this student is billed. */
  amount: Rupees
  paidAmount: Rupees
  balanceAmount: Rupees
  /** Whether a concession replaced the amount of the class. */
  overridden: boolean
  note: string | null
}

export interface StudentFeeAccountDto {
  billedAmount: Rupees
  paidAmount: Rupees
  dueAmount: Rupees
  status: 'paid' | 'partial' | 'due'
  lines: StudentFeeLineDto[]
}

export async function listFeePlans({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<FeePlanDto[]>(withQuery('/api/v1/fees/plans', { institute_id }))
}

export async function listFeeComponents({ planId }: { planId: Uuid }, client = getAdminApiClient()) {
  const plan_id = requireUuid(planId, 'plan_id')
  return client.get<FeeComponentDto[]>(withQuery('/api/v1/fees/components', { plan_id }))
}

export async function listFeeConcessions(
  { planId, studentId }: { planId: Uuid; studentId?: Uuid },
  client = getAdminApiClient(),
) {
  const plan_id = requireUuid(planId, 'plan_id')
  const student_id = optionalUuid(studentId, 'student_id')
  return client.get<FeeConcessionDto[]>(withQuery('/api/v1/fees/concessions', { plan_id, student_id }))
}

export async function listFeePayments(
  { planId, studentId }: { planId: Uuid; studentId?: Uuid },
  client = getAdminApiClient(),
) {
  const plan_id = requireUuid(planId, 'plan_id')
  const student_id = optionalUuid(studentId, 'student_id')
  return client.get<FeePaymentDto[]>(withQuery('/api/v1/fees/payments', { plan_id, student_id }))
}

export async function getStudentFeeAccount(
  { planId, studentId, classId }: { planId: Uuid; studentId: Uuid; classId: Uuid },
  client = getAdminApiClient(),
) {
  const plan_id = requireUuid(planId, 'plan_id')
  const student_id = requireUuid(studentId, 'student_id')
  const class_id = requireUuid(classId, 'class_id')
  return client.get<StudentFeeAccountDto>(withQuery(`/api/v1/fees/accounts/${student_id}`, { plan_id, class_id }))
}
