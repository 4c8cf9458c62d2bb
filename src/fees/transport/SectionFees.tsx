import { formatInr } from '../../core/format/money.ts'
import { listFeeClassKeys } from '../../data/feeDues.ts'
import type { FeeStudentRow } from '../../data/feeStudents.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { useAddressFilters } from '../../shell/useAddressFilters.ts'
import type { FeeViewProps } from '../feeView.tsx'
import { useWaitingFees } from '../useWaitingFees.ts'
import { WaitingFees } from '../WaitingFees.tsx'
import { SavedOverridesCard } from './SavedOverridesCard.tsx'
import { type SectionChoice, SectionFeeCard } from './SectionFeeCard.tsx'
import { sectionFeeOf, sectionId, transportOverrides } from './sectionFees.ts'
import { useSectionFee } from './useSectionFee.ts'

const NOTHING_CHOSEN = { classKey: 'all', section: '' }

/** What whole sections pay for the bus, and every student whose price differs from that of the class. */
export function SectionFees(fees: FeeViewProps) {
  const { snapshot, students, mayEdit } = fees
  const { filters: chosen, setFilters } = useAddressFilters(NOTHING_CHOSEN)
  const place = students.items.find((student) => sectionId(student) === chosen.section)
  const fee = place ? sectionFeeOf(snapshot, students.items, place) : null
  const { form, busy, clear } = useSectionFee(fees, fee)
  const overrides = transportOverrides(snapshot)
  // A payment in doubt is a matter of the counter.
  const waiting = useWaitingFees(fee?.students ?? [])
  // What is typed for one section must not end up in another.
  const choose = (choice: SectionChoice) => form.leave(() => setFilters(choice))
  function open(student: FeeStudentRow) {
    choose({ classKey: student.classKey, section: sectionId(student) })
    // From the end of the list it is out of sight.
    document.getElementById(form.id)?.closest('.tv-card')?.scrollIntoView({ block: 'nearest' })
  }

  return (
    <PageStack>
      <div className="tv-kpi-grid tv-kpi-grid--3">
        <KpiCard label="Students with negotiated fee" value={overrides.length} />
        <KpiCard label="Class defaults" value={listFeeClassKeys(snapshot).length} />
        <KpiCard
          label="Selected"
          value={fee ? formatInr(form.values.amount ?? 0) : '—'}
          delta={fee && fee.overrides.length > 0 ? 'Section fee' : 'Class default'}
        />
      </div>
      <WaitingFees waiting={waiting} />
      <SectionFeeCard
        form={form}
        busy={busy}
        mayEdit={mayEdit}
        students={students.items}
        fee={fee}
        chosen={chosen}
        onChoose={choose}
        onClear={clear}
      />
      <SavedOverridesCard overrides={overrides} students={students.items} onOpen={open} />
    </PageStack>
  )
}
