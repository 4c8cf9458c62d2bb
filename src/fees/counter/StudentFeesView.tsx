import { UserSearch } from 'lucide-react'
import { Card } from '../../shell/kit/Card.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { type FeeViewProps, feeView } from '../feeView.tsx'
import { SectionDues } from './SectionDues.tsx'
import { StudentAccount } from './StudentAccount.tsx'
import { StudentPicker } from './StudentPicker.tsx'
import { useCounterPlace } from './useCounterPlace.ts'
import './counter.css'

/** The fee counter: student search, account and payment form. */
function StudentFeesView({ students, ...fees }: FeeViewProps) {
  const place = useCounterPlace(students.items)
  const { student } = place
  if (students.status !== 'ready') {
    return (
      <Card>
        <ListPanel list={students} things="students" texts={{ loading: 'Loading students for fee picker…' }} />
      </Card>
    )
  }
  return (
    <PageStack>
      <StudentPicker students={students.items} place={place} />
      {student && <StudentAccount key={student.id} {...fees} student={student} />}
      <SectionDues
        snapshot={fees.snapshot}
        arePaymentsKnown={fees.arePaymentsKnown}
        students={students.items}
        place={place}
      />
      {!student && (
        <Card>
          <EmptyState
            icon={<UserSearch />}
            title="Select a student to record offline payments, view history, and edit concessions."
          />
        </Card>
      )}
    </PageStack>
  )
}

export const component = feeView(StudentFeesView, { studentsFirst: true })
