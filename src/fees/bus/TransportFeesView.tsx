import { RecordState } from '../../shell/kit/RecordState.tsx'
import { FEE_STUDENT_TEXTS, feeView } from '../feeView.tsx'
import { SectionFees } from './SectionFees.tsx'
import { TransportDefaultsCard } from './TransportDefaultsCard.tsx'

export const component = feeView(function TransportFeesView(fees) {
  const { students } = fees
  const isReady = students.status === 'ready' || students.status === 'empty'
  return (
    <div className="tv-split">
      {isReady ? (
        <SectionFees {...fees} />
      ) : (
        <RecordState record={students} texts={FEE_STUDENT_TEXTS} onRetry={students.refetch} />
      )}
      <TransportDefaultsCard {...fees} />
    </div>
  )
})
