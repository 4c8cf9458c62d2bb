import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { MINUTE_MS } from '../../core/timing/durations.ts'
import { useStudentFeeAccountQuery } from '../../data/fees/feeAccount.ts'
import { newestPaymentsFirst } from '../../data/fees/feeDues.ts'
import { feePaymentsQuery } from '../../data/fees/feePayments.ts'
import { useFeeRecordsQuery } from '../../data/fees/feeRecords.ts'
import { paymentRecord } from '../../data/fees/feeSnapshot.ts'
import type { FeeStudentRow } from '../../data/fees/feeStudents.ts'
import { useShownInstitute } from '../../shell/institute/useShownInstitute.ts'
import { PageSkeleton } from '../../shell/kit/PageSkeleton.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import type { FeeViewProps } from '../feeView.tsx'
import { useWaitingFees } from '../useWaitingFees.ts'
import { WaitingFees } from '../WaitingFees.tsx'
import { AccountFigures } from './AccountFigures.tsx'
import { ConcessionsCard } from './ConcessionsCard.tsx'
import { OldFees } from './OldFees.tsx'
import { PaymentCard } from './PaymentCard.tsx'
import { PaymentHistory } from './PaymentHistory.tsx'

const TEXTS = {
  loading: 'Loading fee account…',
  // Shown for students without a class, for whom nothing is requested.
  empty: 'Select a student with a valid class assignment.',
  needsInstitute: 'Select an institute to load fees.',
  forbidden: 'Fee account unavailable.',
  error: 'Fee account unavailable.',
}

/** Reading all payments takes long in a large institute. It only adds those of colleagues to the section's dues. */
const PAYMENTS_FRESH_MS = 5 * MINUTE_MS

/** Reads the payments of all students again, if they are old when another student's account is opened. */
function useRecentPayments(instituteId: Uuid | null, planId: Uuid) {
  useAdminQuery({ ...feePaymentsQuery(instituteId, planId), staleTime: PAYMENTS_FRESH_MS, notifyOnChangeProps: [] })
}

interface StudentAccountProps extends Omit<FeeViewProps, 'students'> {
  student: FeeStudentRow
}

export function StudentAccount(props: StudentAccountProps) {
  const { student, snapshot, planId, academicYearId, classIdByLabel, mayEdit } = props
  const institute = useInstituteContext()
  const school = useShownInstitute()
  const classId = classIdByLabel.get(student.classKey)
  const query = useStudentFeeAccountQuery(institute.activeInstituteId, { planId, studentId: student.id, classId })
  const records = useFeeRecordsQuery(institute.activeInstituteId, academicYearId)
  const record = useRecord(query)
  const { account } = record
  const payments = newestPaymentsFirst((record.payments ?? []).map((payment) => paymentRecord(payment, student)))
  useRecentPayments(institute.activeInstituteId, planId)
  const waiting = useWaitingFees([student], payments)
  if (record.status === 'loading') return <PageSkeleton label={TEXTS.loading} />
  if (!account || !classId) return <RecordState record={record} texts={TEXTS} />

  const receipt = {
    instituteName: school?.name,
    admissionNumber: student.admissionNumber,
    // Leave the totals off the receipt after a failed refetch, because they may not include the latest payment.
    ...(!query.isError && { billed: account.billedAmount, paidTotal: account.paidAmount, due: account.dueAmount }),
  }
  return (
    <>
      <AccountFigures student={student} account={account} />
      <OldFees queries={[query, records]} />
      <WaitingFees waiting={waiting} />
      {mayEdit && (
        <PaymentCard
          account={account}
          payer={{ feePlanId: planId, studentId: student.id, classId }}
          payments={payments}
          waiting={waiting}
        />
      )}
      <PaymentHistory payments={payments} receipt={receipt} mayVoid={mayEdit} />
      <ConcessionsCard
        student={student}
        lines={account.lines}
        overrides={snapshot.overrides.filter(({ studentId }) => studentId === student.id)}
        planId={planId}
        mayEdit={mayEdit}
      />
    </>
  )
}
