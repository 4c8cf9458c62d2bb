import { getServiceClient } from '../../core/api/admin.ts'
import { isUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import type { AdminLoadResult } from '../loading.ts'
import { loadRecord } from '../recordLoading.ts'
import { readStudentPayments } from './feePayments.ts'
import { type FeePaymentDto, getStudentFeeAccount, type StudentFeeAccountDto } from './fees.ts'

interface FeeAccountRequest {
  planId: Uuid
  studentId: Uuid
  /** Undefined for a student without a class: there is nothing to bill. */
  classId: Uuid | undefined
}

type FeeAccountResult = AdminLoadResult<
  { account: StudentFeeAccountDto; payments: FeePaymentDto[] },
  { account: null; payments: null }
>

async function loadStudentFeeAccount(
  instituteId: Uuid | null,
  { planId, studentId, classId }: FeeAccountRequest,
): Promise<FeeAccountResult> {
  return loadRecord(
    'Fee account',
    studentId,
    { account: null, payments: null },
    async (id) => {
      const [account, payments] = await Promise.all([
        getStudentFeeAccount({ planId, studentId: id, classId: classId ?? '' }, getServiceClient()),
        readStudentPayments(instituteId, planId, id),
      ])
      // Throw an error if an amount is missing, because the student would otherwise seem to owe nothing.
      const sums = [account.billedAmount, account.paidAmount, account.dueAmount]
      if (!sums.every(Number.isFinite)) throw new Error('Fee account unavailable.')
      const lines = (account.lines ?? []).map((line) => ({ ...line, name: line.name?.trim() || 'Fee' }))
      return { account: { ...account, lines }, payments }
    },
    { failure: 'Failed to load student fee account' },
  )
}

/** What a student owes, as the service works it out, and has paid. */
export const studentFeeAccountQuery = (
  instituteId: Uuid | null,
  request: FeeAccountRequest,
): AdminQuery<FeeAccountResult> => ({
  queryKey: adminQueryKeys.fees(instituteId, 'account', request.planId, request.studentId, request.classId),
  queryFn: () => loadStudentFeeAccount(instituteId, request),
  enabled: instituteEnabled(instituteId, isUuid(request.classId)),
  // Somebody else may have taken a payment a moment ago.
  staleTime: 0,
  // Do not show the previous student's amounts while loading.
  placeholderData: undefined,
})

export const useStudentFeeAccountQuery = adminQueryHook(studentFeeAccountQuery)
