import { CalendarRange, CloudAlert, ReceiptIndianRupee } from 'lucide-react'
import type { ComponentType } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { ListViewState } from '../core/listState.ts'
import type { FeeStudentRow } from '../data/fees/feeStudents.ts'
import type { Fees } from '../data/fees/useFeesSnapshot.ts'
import { Card } from '../shell/kit/Card.tsx'
import { CautionNotice } from '../shell/kit/CautionNotice.tsx'
import { EmptyState } from '../shell/kit/EmptyState.tsx'
import { PageSkeleton } from '../shell/kit/PageSkeleton.tsx'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { RecordState } from '../shell/kit/RecordState.tsx'
import { PageButtonLink } from '../shell/links/PageLink.tsx'
import { CreatePlanButton } from './CreatePlanButton.tsx'
import { useFeeDesk, useMayEditFees } from './useFeeDesk.ts'

export interface FeeViewProps extends Omit<Fees, 'status'> {
  academicYearId: Uuid
  /** Whether to show buttons that change something. */
  mayEdit: boolean
  /** The students may still be loading when the view is first shown, because it only waits for the fees. */
  students: ListViewState<FeeStudentRow> & { refetch: () => void }
}

const YEAR_TEXTS = {
  loading: 'Loading academic years…',
  empty: '',
  needsInstitute: 'Select an institute to load fees.',
  forbidden: 'You do not have access to academic years for this institute.',
  error: 'Failed to load academic years.',
}

const FEE_TEXTS = {
  loading: 'Loading fees…',
  empty: 'No fee plans found for this academic year.',
  needsInstitute: 'Select an institute to load fees.',
  forbidden: 'You do not have access to fees for this institute.',
  error: 'Failed to load fees.',
}

/** Shown while there are no students to choose from. */
export const FEE_STUDENT_TEXTS = {
  loading: 'Loading students for fee picker…',
  empty: 'No students yet.',
  needsInstitute: 'Select an institute to load students.',
  forbidden: 'You do not have access to students for this institute.',
  error: 'Failed to load students.',
}

/**
 * Creates the component of a tab. It renders once the year's fees are loaded, and remounts for another year, so that no
 * input is saved in the wrong year. `studentsFirst` is for a tab that needs the students sooner than the payments.
 */
export function feeView(View: ComponentType<FeeViewProps>, { studentsFirst = false } = {}) {
  return function FeeView() {
    const { years, year, fees, payments, students } = useFeeDesk(studentsFirst)
    const mayEdit = useMayEditFees()
    if (years.status === 'empty') return <NoYear />
    if (years.status === 'loading') return <PageSkeleton label={YEAR_TEXTS.loading} />
    if (!year) return <RecordState record={years} texts={YEAR_TEXTS} />
    if (fees.status === 'loading') return <PageSkeleton label={FEE_TEXTS.loading} />
    if (fees.status === 'empty') return <NoPlan academicYearId={year.id} mayEdit={mayEdit} />
    if (fees.status !== 'ready') return <RecordState record={fees} texts={FEE_TEXTS} />
    const { status: _, ...loaded } = fees
    return (
      <PageStack>
        {payments.isLoadingError && (
          <CautionNotice
            icon={<CloudAlert aria-hidden="true" />}
            action="Try again"
            busy={payments.isFetching}
            onAction={() => void payments.refetch()}
          >
            The payments could not be loaded, so totals are missing.
          </CautionNotice>
        )}
        <View key={loaded.planId} {...loaded} academicYearId={year.id} mayEdit={mayEdit} students={students} />
      </PageStack>
    )
  }
}

function NoYear() {
  return (
    <Card>
      <EmptyState
        icon={<CalendarRange />}
        title="Create an academic year before managing fees."
        hint="Academic year must be selected first."
        action={
          <PageButtonLink to="/academic-management" search={{ view: 'years' }}>
            Academic years
          </PageButtonLink>
        }
      />
    </Card>
  )
}

function NoPlan({ academicYearId, mayEdit }: Pick<FeeViewProps, 'academicYearId' | 'mayEdit'>) {
  return (
    <Card>
      <EmptyState
        icon={<ReceiptIndianRupee />}
        title={FEE_TEXTS.empty}
        hint="A plan sets what each class pays and who gets a concession."
        action={mayEdit && <CreatePlanButton key={academicYearId} academicYearId={academicYearId} />}
      />
    </Card>
  )
}
