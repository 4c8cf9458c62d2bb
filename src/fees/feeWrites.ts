import { getAdminApiClient } from '../core/api/admin.ts'
import { toWire } from '../core/api/changes.ts'
import { requireUuid, requireUuids } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { FeeOverride } from '../data/fees/feeSnapshot.ts'
import type { FeeComponentDto, FeeConcessionDto, FeePaymentDto, FeePlanDto } from '../data/fees/fees.ts'

const planPath = (planId: Uuid) => `/api/v1/fees/plans/${requireUuid(planId, 'plan_id')}`

export async function createFeePlan(
  { instituteId, academicYearId }: { instituteId: Uuid; academicYearId: Uuid },
  client = getAdminApiClient(),
) {
  const body = toWire(requireUuids({ instituteId, academicYearId }))
  return client.post<FeePlanDto>('/api/v1/fees/plans', body, {
    recognise: { like: { academicYearId }, isUnique: true },
  })
}

interface Publication {
  publishScope: FeePlanDto['publishScope']
  /** Only needed if `publishScope` is "classes". */
  publishedClassIds?: Uuid[]
}

export async function publishFeePlan(
  planId: Uuid,
  { publishScope, publishedClassIds }: Publication,
  client = getAdminApiClient(),
) {
  const path = planPath(planId)
  const scope = toWire({ publishScope, publishedClassIds })
  const expectedFields = { status: 'published', publishScope, publishedClassIds: publishedClassIds ?? [] }
  // Safe to send again, because publishing twice changes nothing.
  return client.post<FeePlanDto>(`${path}/publish`, scope, { record: path, expectedFields: expectedFields })
}

export async function unpublishFeePlan(planId: Uuid, client = getAdminApiClient()) {
  const path = planPath(planId)
  return client.post<FeePlanDto>(`${path}/unpublish`, undefined, { record: path, expectedFields: { status: 'draft' } })
}

type FeeComponentFields = Pick<FeeComponentDto, 'name' | 'active' | 'assignedToAll' | 'classAmounts'> &
  Partial<Pick<FeeComponentDto, 'assignedClassIds'>>

export async function createFeeComponent(
  { feePlanId, kind, ...fields }: FeeComponentFields & Pick<FeeComponentDto, 'feePlanId' | 'kind'>,
  client = getAdminApiClient(),
) {
  const planId = requireUuid(feePlanId, 'fee_plan_id')
  const component = toWire({ ...fields, name: fields.name.trim(), feePlanId: planId, kind })
  // A plan has only one fee of each kind, except "custom".
  const isUnique = kind !== 'custom'
  const list = withQuery('/api/v1/fees/components', { plan_id: planId })
  const recognise = { in: list, like: { kind, name: fields.name }, isUnique }
  return client.post<FeeComponentDto>('/api/v1/fees/components', component, { recognise, skipOfflineQueue: isUnique })
}

const componentPath = (componentId: Uuid) => `/api/v1/fees/components/${requireUuid(componentId, 'component_id')}`

/** `classAmounts` replaces all amounts of the component. */
export async function updateFeeComponent(
  componentId: Uuid,
  changes: Partial<FeeComponentFields>,
  client = getAdminApiClient(),
) {
  const path = componentPath(componentId)
  if (Object.values(changes).every((value) => value === undefined)) throw new Error('At least one field is required')
  // Never queued offline: sent later, it would undo amounts that others have changed meanwhile.
  const body = toWire({ ...changes, name: changes.name?.trim() })
  return client.patch<FeeComponentDto>(path, body, { skipOfflineQueue: true })
}

export async function deleteFeeComponent(componentId: Uuid, client = getAdminApiClient()) {
  await client.delete(componentPath(componentId))
}

/** A shared record key, so that granting and removing a concession are sent in order. */
const concessionRecord = (studentId: Uuid, componentId: Uuid) => `fee-concession ${studentId} ${componentId}`

/** A student has one concession per component; a new one replaces it. */
export async function upsertFeeConcession(
  { feePlanId, studentId, feeComponentId, amount, note }: Omit<FeeConcessionDto, 'id' | 'updatedAt'>,
  client = getAdminApiClient(),
) {
  const place = toWire(requireUuids({ feePlanId, studentId, feeComponentId }))
  const record = concessionRecord(studentId, feeComponentId)
  return client.put<FeeConcessionDto>('/api/v1/fees/concessions', { ...place, amount, note }, { record })
}

export async function deleteFeeConcession(
  { id, studentId, categoryId }: Pick<FeeOverride, 'id' | 'studentId' | 'categoryId'>,
  client = getAdminApiClient(),
) {
  const path = `/api/v1/fees/concessions/${requireUuid(id, 'concession_id')}`
  await client.delete(path, { record: concessionRecord(studentId, categoryId) })
}

interface FeePaymentInput extends Omit<FeePaymentDto, 'id' | 'receiptNo' | 'note' | 'createdAt'> {
  note: string
  /**
   * Ids of the student's payments before this one, if they have just been loaded. They show whether a payment whose
   * response was lost has been recorded. The calling code then also looks for a payment that was recorded twice.
   */
  before?: Uuid[]
}

export async function recordFeePayment({ before, ...payment }: FeePaymentInput, client = getAdminApiClient()) {
  const { feePlanId, studentId, classId, feeComponentId, amount, method, paidOn } = payment
  const place = requireUuids({ feePlanId, studentId, classId, feeComponentId })
  const body = toWire({ ...place, amount, method, paidOn, note: payment.note.trim() || null })
  if (method !== 'cash' && !body.note) throw new Error('Transaction ID / note is required')
  const list = withQuery('/api/v1/fees/payments', { plan_id: feePlanId, student_id: studentId })
  const like = { feeComponentId, amount, method, paidOn, note: body.note }
  const recognise = { in: list, like, before, isDuplicateHandled: before !== undefined }
  return client.post<FeePaymentDto>('/api/v1/fees/payments', body, { recognise })
}

export async function voidFeePayment(
  { paymentId, reason }: { paymentId: Uuid; reason: string },
  client = getAdminApiClient(),
) {
  const path = `/api/v1/fees/payments/${requireUuid(paymentId, 'payment_id')}/void`
  if (!reason.trim()) throw new Error('Void reason is required')
  // Safe to send again, because voiding twice changes nothing.
  return client.post<FeePaymentDto>(path, { reason: reason.trim() }, { record: path })
}
