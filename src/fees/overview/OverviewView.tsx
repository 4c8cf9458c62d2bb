import { useMemo } from 'react'
import { counted } from '../../core/format/counted.ts'
import { formatCompactInr } from '../../core/format/money.ts'
import { isListKnown } from '../../core/listState.ts'
import { isFeeSnapshotPublished, listFeeClassKeys, summarizeFeeCollection } from '../../data/fees/feeDues.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { FEE_STUDENT_TEXTS, feeView } from '../feeView.tsx'
import { FeeStructureCard } from './FeeStructureCard.tsx'
import { toView } from './toView.ts'

/** Collection rates from this percentage count as good. */
const GOOD_RATE = 70

export const component = feeView(function OverviewView({ snapshot, arePaymentsKnown, students }) {
  const isKnown = arePaymentsKnown && isListKnown(students)
  const summary = useMemo(
    () =>
      isKnown
        ? summarizeFeeCollection(
            snapshot,
            students.items.map(({ id, classKey }) => ({ studentId: id, classKey })),
          )
        : null,
    [snapshot, students.items, isKnown],
  )
  const due = summary?.due ?? 0
  const rate = summary?.collectionRate ?? 0
  const pending = summary && summary.unpaidCount + summary.partiallyPaidCount

  return (
    <PageStack>
      <KpiGrid>
        <KpiCard
          label="Total fees"
          value={summary && formatCompactInr(summary.totalFees)}
          delta={counted(summary?.studentCount ?? '…', 'student')}
        />
        <KpiCard
          label="Paid"
          value={summary && formatCompactInr(summary.paid)}
          tone="up"
          delta={`${summary?.fullyPaidCount ?? '…'} cleared`}
        />
        <KpiLink
          {...toView('students')}
          label="Due"
          value={summary && formatCompactInr(summary.due)}
          tone={due > 0 ? 'down' : 'neutral'}
          delta={`${pending ?? '…'} pending`}
        />
        <KpiCard
          label="Collection rate"
          value={summary && `${rate}%`}
          tone={rate >= GOOD_RATE ? 'up' : 'neutral'}
          delta={isFeeSnapshotPublished(snapshot) ? 'Published' : 'Draft'}
        />
        <KpiLink {...toView('class-fees')} label="Classes" value={listFeeClassKeys(snapshot).length} />
        <KpiLink
          {...toView('extra')}
          label="Extra categories"
          value={snapshot.categories.filter(({ key }) => key === 'custom').length}
        />
        <KpiCard label="Concessions" value={snapshot.overrides.length} />
        <KpiCard label="Partial payments" value={summary?.partiallyPaidCount} delta="Office collections" />
      </KpiGrid>
      {students.errorMessage && <RecordState record={students} texts={FEE_STUDENT_TEXTS} />}
      <FeeStructureCard publish={snapshot.publish} summary={summary} />
    </PageStack>
  )
})
