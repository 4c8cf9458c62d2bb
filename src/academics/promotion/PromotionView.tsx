import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { type AddressFilters, useAddressFilters } from '../../shell/useAddressFilters.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { PromotionRoster } from './PromotionRoster.tsx'
import { PromotionScope } from './PromotionScope.tsx'
import {
  chooseTargetYear,
  lacksPlace,
  type Place,
  type PromotionChoice,
  placeIn,
  promotionItem,
  promotionRow,
} from './promotionPlan.ts'
import { promoteEnrollments } from './promotionWrites.ts'
import { useTicks } from './useTicks.ts'
import { useYearRoster } from './useYearRoster.ts'
import { classesOfYear, filterRoster, knownFilters } from './yearClasses.ts'
import '../academics.css'

/** As the address names them. A blank year is the one that suggests itself. */
const PROMOTION_FILTERS = { yearId: '', targetYearId: '', classId: 'all', sectionId: 'all' }

function PromotionView() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(PROMOTION_FILTERS)
  // Another institute starts afresh.
  return <Promotion key={activeInstituteId} {...address} />
}

function Promotion({ filters, setFilters }: AddressFilters<typeof PROMOTION_FILTERS>) {
  const { activeInstituteId } = useInstituteContext()
  const toast = useToast()
  const { busy, write } = useWrite('enrollments', 'students')
  const roster = useYearRoster(filters.yearId)
  const { years, year, catalogue, classes, list } = roster
  const [wantedPlace, setWantedPlace] = useState<Partial<Place>>({})
  const [choices, setChoices] = useState<ReadonlyMap<Uuid, PromotionChoice>>(new Map())

  const targetYear = chooseTargetYear(years, filters.targetYearId, year)
  const target = useMemo(() => classesOfYear(catalogue, targetYear?.id), [catalogue, targetYear?.id])
  const standard = useMemo(() => placeIn(target, wantedPlace), [target, wantedPlace])
  const { classId, sectionId } = knownFilters(filters, classes)
  const rows = useMemo(
    () =>
      filterRoster(list.items, { classId, sectionId }).map((enrollment) =>
        promotionRow(enrollment, choices.get(enrollment.id), target, standard),
      ),
    [list.items, classId, sectionId, choices, target, standard],
  )
  const ticks = useTicks(rows)

  async function apply() {
    if (!activeInstituteId || !year || !targetYear) return
    if (ticks.rows.some(lacksPlace)) return toast('Choose target class and section for promote/repeat rows')
    const promotion = {
      instituteId: activeInstituteId,
      sourceAcademicYearId: year.id,
      targetAcademicYearId: targetYear.id,
      items: ticks.rows.map(promotionItem),
    }
    const isApplied = await write(() => promoteEnrollments(promotion), {
      done: ({ length }) => `Processed ${counted(length, 'enrollment')}`,
      failed: 'Promotion failed',
    })
    // Not all: somebody may be ticking the next class already.
    if (isApplied) ticks.tick(ticks.rows, false)
  }

  return (
    <PageStack>
      <KpiGrid>
        <KpiCard label="Active enrollments" value={list.items.length} />
        <KpiCard label="Shown" value={rows.length} />
        <KpiCard label="Selected" value={ticks.rows.length} />
        <KpiCard label="Target year" value={targetYear?.label ?? '—'} />
      </KpiGrid>
      <PromotionScope
        years={years}
        classes={classes}
        target={target}
        scope={{ yearId: year?.id ?? '', targetYearId: targetYear?.id ?? '', classId, sectionId }}
        onScope={(changes) => {
          if (changes.yearId) ticks.clear()
          setFilters(changes)
        }}
        place={standard}
        onPlace={setWantedPlace}
      />
      <PromotionRoster
        roster={roster}
        rows={rows}
        target={target}
        ticks={ticks}
        onChoose={({ id }, choice) => setChoices((all) => new Map(all).set(id, { ...all.get(id), ...choice }))}
        busy={busy}
        onApply={() => void apply()}
      />
    </PageStack>
  )
}

export { PromotionView as component }
