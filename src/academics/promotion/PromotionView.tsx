import { useQueryClient } from '@tanstack/react-query'
import { useCallback, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { fetchAdminQuery } from '../../core/query/useAdminQuery.ts'
import { enrollmentsQuery } from '../../data/academics/enrollments.ts'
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
import { leftOutText } from '../roster/openEnrollments.ts'
import { useYearRoster } from '../roster/useYearRoster.ts'
import { filterRoster, knownFilters, nextPlace, type Place, placeIn } from '../roster/yearClasses.ts'
import { chooseTargetYear } from '../roster/yearOrder.ts'
import { PromotionRoster } from './PromotionRoster.tsx'
import { PromotionScope } from './PromotionScope.tsx'
import { promotionDoubts } from './promotionDoubts.ts'
import {
  lacksPlace,
  ownPlace,
  type PromotionChoice,
  type PromotionRow,
  promotionItem,
  promotionRow,
  targetRefusal,
} from './promotionPlan.ts'
import { promoteEnrollments } from './promotionWrites.ts'
import '../roster/roster.css'

/** The page's filters by URL parameter. Blank years mean the suggested ones. */
const PROMOTION_FILTERS = { yearId: '', targetYearId: '', classId: 'all', sectionId: 'all' }

export const component = institutePage(PROMOTION_FILTERS, function PromotionView(page) {
  const { instituteId, filters, setFilters } = page
  const cache = useQueryClient()
  const toast = useToast()
  const { busy, write } = useWrite('enrollments', 'students')
  const roster = useYearRoster(instituteId, filters.yearId)
  const { years, year, catalogue, classes, students } = roster
  const [wantedPlace, setWantedPlace] = useState<Partial<Place>>()
  const [isChecking, setIsChecking] = useState(false)
  const [question, setQuestion] = useState<{ rows: PromotionRow[]; doubts: string[] } | null>(null)
  const [choices, setChoices] = useState<ReadonlyMap<Uuid, PromotionChoice>>(new Map())
  /** The choices as last applied. Students on hold stay in the list, but their choice no longer counts as unsaved. */
  const [applied, setApplied] = useState<ReadonlyMap<Uuid, PromotionChoice | undefined>>(new Map())

  const targetYear = chooseTargetYear(years, filters.targetYearId, year)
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

  // While the source year has no sections, its classes are still loading, so the target year is not refused yet.
  const refusal = year && targetYear && classes.sections.length > 0 ? targetRefusal(year, targetYear, target) : null

  /** The active students of both years as they are now, or null if they can't be read. */
  async function readStudents() {
    const readYear = async (academicYearId?: Uuid) => {
      const query = enrollmentsQuery(instituteId, { academicYearId, status: 'active' })
      return (await fetchAdminQuery(cache, query, 0)).items
    }
    setIsChecking(true)
    const found = await Promise.all([readYear(year?.id), readYear(targetYear?.id)]).catch(() => null)
    setIsChecking(false)
    return found
  }

  async function apply() {
    const chosen = ticks.rows
    if (refusal && chosen.some(({ place }) => place)) return toast(refusal)
    if (chosen.some(lacksPlace)) return toast('Choose target class and section for promote/repeat rows')
    const [present, placed] = (await readStudents()) ?? [null, []]
    const activeIds = present && new Set(present.map(({ id }) => id))
    // Check only students who are still active. `promoteEnrollments` leaves out the others.
    const open = chosen.filter(({ id }) => !activeIds || activeIds.has(id))
    const doubts = [
      ...(present ? [] : ['The current students could not be read, so the free seats are not checked.']),
      ...promotionDoubts({ rows: open, year, source: classes, target, placed }),
    ]
    if (doubts.length > 0) setQuestion({ rows: chosen, doubts })
    else await promote(chosen)
  }

  async function promote(chosen: PromotionRow[]) {
    if (!instituteId || !year || !targetYear) return
    const promotion = {
      instituteId,
      sourceAcademicYearId: year.id,
      targetAcademicYearId: targetYear.id,
      items: chosen.map(promotionItem),
    }
    const isApplied = await write(() => promoteEnrollments(promotion), {
      done: (enrollments) => {
        const held = enrollments.filter(({ status }) => status === 'active').length
        const heldText = held > 0 ? ` · ${formatNumber(held)} on hold, still in this list` : ''
        const { length } = enrollments
        return `Processed ${counted(length, 'enrollment')}${heldText}${leftOutText(chosen.length, length)}`
      },
      failed: 'Promotion failed',
      // Refetch the list after a failure, because the service may have refused students whom a colleague has changed.
      refreshAfterFailure: true,
    })
    if (isApplied) {
      setApplied(new Map([...applied, ...chosen.map(({ id }) => [id, choices.get(id)] as const)]))
      // Also clears ticks hidden by the filter, so that no student is promoted by accident later.
      ticks.clear()
    }
    setQuestion(null)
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
          // Reset the chosen target class, because it was meant for the students shown before.
          setWantedPlace(undefined)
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
        busy={busy || isChecking}
        onApply={instituteId ? () => void apply() : undefined}
      />
      {students.some(({ id }) => choices.get(id) !== applied.get(id)) && <LeaveWarning />}
      {question && (
        <ConfirmDialog
          title="Is this right?"
          confirmLabel="Apply anyway"
          busy={busy}
          onConfirm={() => void promote(question.rows)}
          onClose={() => setQuestion(null)}
        >
          {question.doubts.map((doubt) => (
            <p key={doubt}>{doubt}</p>
          ))}
        </ConfirmDialog>
      )}
    </PageStack>
  )
})
