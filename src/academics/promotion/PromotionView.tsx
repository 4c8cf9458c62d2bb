import { useCallback, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { type EnrollmentDto, enrollmentsQuery } from '../../data/academics/enrollments.ts'
import { classesOfYear } from '../../data/classes/classes.ts'
import { openPlaces } from '../../people/enrollments/roster.ts'
import { LeaveWarning } from '../../shell/form/LeaveWarning.tsx'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useTicks } from '../../shell/kit/lists/useTicks.ts'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { useYearRoster } from '../roster/useYearRoster.ts'
import { filterRoster, knownFilters, nextPlace, type Place, placeIn } from '../roster/yearClasses.ts'
import { chooseTargetYear } from '../roster/yearOrder.ts'
import { PromotionRoster } from './PromotionRoster.tsx'
import { PromotionScope } from './PromotionScope.tsx'
import { promotionDoubts } from './promotionDoubts.ts'
import {
  lacksPlace,
  newRollNumbers,
  ownPlace,
  type PromotionChoice,
  type PromotionRow,
  promotionItem,
  promotionRow,
  targetRefusal,
} from './promotionPlan.ts'
import { promoteEnrollments } from './promotionWrites.ts'
import '../roster/roster.css'

const NOBODY: EnrollmentDto[] = []

/** By URL parameter. Blank years mean the suggested ones. */
const PROMOTION_FILTERS = { yearId: '', targetYearId: '', classId: 'all', sectionId: 'all' }

export const component = institutePage(PROMOTION_FILTERS, function PromotionView(page) {
  const { instituteId, filters, setFilters } = page
  const toast = useToast()
  const { busy, write } = useWrite('enrollments', 'students')
  const roster = useYearRoster(instituteId, filters.yearId)
  const { years, year, catalogue, classes, students } = roster
  const [wantedPlace, setWantedPlace] = useState<Partial<Place>>()
  const [doubts, setDoubts] = useState<string[]>([])
  const [choices, setChoices] = useState<ReadonlyMap<Uuid, PromotionChoice>>(new Map())
  /** The choices as last applied. Students on hold stay in the list, but their choice no longer counts as unsaved. */
  const [applied, setApplied] = useState<ReadonlyMap<Uuid, PromotionChoice | undefined>>(new Map())

  const targetYear = chooseTargetYear(years, filters.targetYearId, year)
  const ofTarget = { academicYearId: targetYear?.id, status: 'active' as const }
  const placed = useAdminQuery({
    ...enrollmentsQuery(instituteId, ofTarget, Boolean(targetYear)),
    // Colleagues promote their classes into the same sections.
    staleTime: BUSY_FRESH_MS,
    placeholderData: undefined,
  })
  const seats = placed.data?.items ?? NOBODY
  const target = useMemo(() => classesOfYear(openPlaces(catalogue), targetYear?.id), [catalogue, targetYear?.id])
  const { classId, sectionId } = knownFilters(filters, classes)
  const standard = useMemo(
    () => placeIn(target, wantedPlace ?? nextPlace(classes, { classId, sectionId }, target)),
    [target, wantedPlace, classes, classId, sectionId],
  )
  // Students keep their section's name, unless the user has chosen one section for all.
  const isForAll = wantedPlace?.sectionId === standard.sectionId
  const rows = useMemo(
    () =>
      filterRoster(students, { classId, sectionId }).map((enrollment) => {
        const usual = isForAll ? standard : ownPlace(enrollment, target, standard)
        return promotionRow(enrollment, choices.get(enrollment.id), target, usual)
      }),
    [students, classId, sectionId, choices, target, standard, isForAll],
  )
  const choose = useCallback(
    ({ id }: PromotionRow, choice: PromotionChoice) =>
      setChoices((all) => new Map(all).set(id, { ...all.get(id), ...choice })),
    [],
  )
  const ticks = useTicks(rows)
  const list = useListRows(roster.query, () => rows)

  // Without sections, the classes are still loading.
  const refusal = year && targetYear && classes.sections.length > 0 ? targetRefusal(year, targetYear, target) : null

  function apply() {
    if (refusal && ticks.rows.some(({ place }) => place)) return toast(refusal)
    if (ticks.rows.some(lacksPlace)) return toast('Choose target class and section for promote/repeat rows')
    // Without them, roll numbers could be given twice.
    if (!placed.data && ticks.rows.some(({ place }) => place)) {
      void placed.refetch()
      return toast(`The students of ${targetYear?.label} are not loaded yet. Try again in a moment.`)
    }
    const found = promotionDoubts({ rows: ticks.rows, source: classes, target, placed: seats })
    setDoubts(found)
    if (found.length === 0) void promote()
  }

  async function promote() {
    if (!instituteId || !year || !targetYear) return
    const rollNumbers = newRollNumbers(ticks.rows, seats)
    const promotion = {
      instituteId,
      sourceAcademicYearId: year.id,
      targetAcademicYearId: targetYear.id,
      items: ticks.rows.map((row) => promotionItem(row, rollNumbers.get(row.id))),
    }
    const isApplied = await write(() => promoteEnrollments(promotion), {
      done: ({ length }) => `Processed ${counted(length, 'enrollment')}`,
      failed: 'Promotion failed',
    })
    if (isApplied) {
      setApplied(new Map([...applied, ...ticks.rows.map(({ id }) => [id, choices.get(id)] as const)]))
      // Also clears ticks hidden by the filter, so that no student is promoted by accident later.
      ticks.clear()
    }
    setDoubts([])
  }

  return (
    <PageStack>
      <KpiGrid>
        <KpiCard label="Active enrollments" value={roster.query.data && students.length} />
        <KpiCard label="Shown" value={list.countText} />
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
          // The chosen target was meant for the previous class.
          if (changes.classId) setWantedPlace(undefined)
          setFilters(changes)
        }}
        place={standard}
        onPlace={setWantedPlace}
        refusal={refusal}
      />
      <PromotionRoster
        list={list}
        target={target}
        ticks={ticks}
        onChoose={choose}
        busy={busy}
        onApply={instituteId ? apply : undefined}
      />
      {students.some(({ id }) => choices.get(id) !== applied.get(id)) && <LeaveWarning />}
      {doubts.length > 0 && (
        <ConfirmDialog
          title="Is this the right class?"
          confirmLabel="Apply anyway"
          busy={busy}
          onConfirm={() => void promote()}
          onClose={() => setDoubts([])}
        >
          {doubts.map((doubt) => (
            <p key={doubt}>{doubt}</p>
          ))}
        </ConfirmDialog>
      )}
    </PageStack>
  )
})
