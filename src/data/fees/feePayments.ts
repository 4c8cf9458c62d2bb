import { getServiceClient } from '../../core/api/admin.ts'
import { isUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryClient } from '../../core/query/client.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { isRecent } from '../../core/timing/recent.ts'
import { requireList } from '../loading.ts'
import { type FeePaymentDto, listFeePayments } from './fees.ts'

/** Replaces the payments of one student. Returns the same list if nothing has changed. */
export function withPaymentsOf(studentId: Uuid, own: FeePaymentDto[], all: FeePaymentDto[]): FeePaymentDto[] {
  const known = new Set(all.filter((payment) => payment.studentId === studentId).map(({ id }) => id))
  if (known.size === own.length && own.every(({ id }) => known.has(id))) return all
  return [...own, ...all.filter((payment) => payment.studentId !== studentId)]
}

/**
 * Reads all payments. In a large institute this takes a minute on a slow line, so payments of single students that were
 * read meanwhile are newer, and replace those in the answer.
 */
async function loadFeePayments(instituteId: Uuid | null, planId: Uuid): Promise<FeePaymentDto[]> {
  const startedAt = Date.now()
  const payments = requireList(await listFeePayments({ planId }), 'Payments')
  return adminQueryClient()
    .getQueryCache()
    .findAll({ queryKey: adminQueryKeys.feePayments(instituteId, planId, 'student') })
    .filter(({ state }) => isRecent(state.dataUpdatedAt, Date.now() - startedAt))
    .reduce(
      (all, { queryKey, state }) => withPaymentsOf(String(queryKey.at(-1)), state.data as FeePaymentDto[], all),
      payments,
    )
}

/**
 * All payments of a plan. Writes do not make them stale: the counter only reads the payments of its student again, and
 * those of colleagues arrive when a fee page or another student's account is opened later.
 */
export const feePaymentsQuery = (
  instituteId: Uuid | null,
  planId = '',
  enabled = true,
): AdminQuery<FeePaymentDto[]> => ({
  queryKey: adminQueryKeys.feePayments(instituteId, planId),
  queryFn: () => loadFeePayments(instituteId, planId),
  enabled: instituteEnabled(instituteId, enabled && isUuid(planId)),
  // Do not show another year's payments while loading.
  placeholderData: undefined,
})

export const useFeePaymentsQuery = adminQueryHook(feePaymentsQuery)

interface StudentPayments {
  instituteId: Uuid | null
  planId: Uuid
  studentId: Uuid
  own: FeePaymentDto[]
}

/** Updates the payments of one student in the list of all payments. */
function showStudentPayments({ instituteId, planId, studentId, own }: StudentPayments) {
  const client = adminQueryClient()
  const { queryKey } = feePaymentsQuery(instituteId, planId)
  const all = client.getQueryState<FeePaymentDto[]>(queryKey)
  // Nobody has asked for the list yet. Once it loads, it includes these payments.
  if (!all) return
  client.setQueryData(adminQueryKeys.feePayments(instituteId, planId, 'student', studentId), own)
  const updated = all.data && withPaymentsOf(studentId, own, all.data)
  // Keep the age of the list, because the other payments are as old as before. Add 1 ms, because the device only saves
  // data with a new time.
  if (updated !== all.data) client.setQueryData(queryKey, updated, { updatedAt: all.dataUpdatedAt + 1 })
}

/** The browser's other tabs show these payments too, without reading all payments again. */
const tabs = typeof window === 'undefined' ? null : new BroadcastChannel('tavrin-fee-payments')
tabs?.addEventListener('message', ({ data }: MessageEvent<StudentPayments>) => showStudentPayments(data))

/** Reads the payments of one student, and updates them in the list of all payments. */
export async function readStudentPayments(instituteId: Uuid | null, planId: Uuid, studentId: Uuid) {
  const own = requireList(await listFeePayments({ planId, studentId }, getServiceClient()), 'Payments')
  const read = { instituteId, planId, studentId, own }
  showStudentPayments(read)
  tabs?.postMessage(read)
  return own
}
