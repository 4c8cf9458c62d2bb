import { isListKnown } from '../../core/listState.ts'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { FEE_STUDENT_TEXTS, feeView } from '../feeView.tsx'
import { SectionFees } from './SectionFees.tsx'
import { TransportDefaultsCard } from './TransportDefaultsCard.tsx'

export const component = feeView(function TransportFeesView(fees) {
  const { students } = fees
  return (
    <div className="tv-split">
      {isListKnown(students) ? <SectionFees {...fees} /> : <RecordState record={students} texts={FEE_STUDENT_TEXTS} />}
      <TransportDefaultsCard {...fees} />
    </div>
  )
})
