import { formatInr } from '../../core/format/money.ts'
import { listFeeClassKeys } from '../../data/fees/feeDues.ts'
import type { FeeStudentRow } from '../../data/fees/feeStudents.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { useAddressFilters } from '../../shell/search/useAddressFilters.ts'
import type { FeeViewProps } from '../feeView.tsx'
import { useWaitingFees } from '../useWaitingFees.ts'
import { WaitingFees } from '../WaitingFees.tsx'
import { SavedOverridesCard } from './SavedOverridesCard.tsx'
import { type SectionChoice, SectionFeeCard } from './SectionFeeCard.tsx'
import { sectionFeeOf, sectionId, transportOverrides } from './sectionFees.ts'
import { useSectionFee } from './useSectionFee.ts'

const NOTHING_CHOSEN = { classKey: 'all', section: '' }

/** Transport fees for whole sections, and a list of all students who pay another price than their class. */
export function SectionFees(fees: FeeViewProps) {
  const { snapshot, students, mayEdit } = fees
  const { filters: chosen, setFilters } = useAddressFilters(NOTHING_CHOSEN)
  const place = students.items.find((student) => sectionId(student) === chosen.section)
  const fee = place ? sectionFeeOf(snapshot, students.items, place) : null
  const { form, busy, clear } = useSectionFee(fees, fee)
  const overrides = transportOverrides(snapshot)
  // No payments are passed here, so waiting requests to void a payment are not counted. The fee counter shows them.
  const waiting = useWaitingFees(fee?.students ?? [])
  // Ask before leaving, because edits for one section must not apply to another.
  const choose = (choice: SectionChoice) => form.leave(() => setFilters(choice))
  function open(student: FeeStudentRow) {
    choose({ classKey: student.classKey, section: sectionId(student) })
    // Scroll to the form, which is out of sight from the end of the list.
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
