import { useCallback, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TimetableBundle, TimetableSlotItem } from '../../data/academics/timetable.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { usePainted } from '../../shell/kit/usePainted.ts'
import { useOfflineSync } from '../../shell/offline/OfflineSyncProvider.tsx'
import { AssignPeriodDialog } from './AssignPeriodDialog.tsx'
import { DailyTimetable } from './DailyTimetable.tsx'
import { NoTimetable } from './NoTimetable.tsx'
import { SectionToolbar } from './SectionToolbar.tsx'
import { SlotTable } from './SlotTable.tsx'
import { SubjectTeacherMap } from './SubjectTeacherMap.tsx'
import { scheduleFromSlots } from './scheduleFromSlots.ts'
import { loadSectionBellSchedule } from './storedSchedules.ts'
import { TeachingFailure } from './TeachingFailure.tsx'
import { sectionTitle } from './timetableWords.ts'
import { usePublish } from './usePublish.ts'
import { type ChosenTeachers, type SectionTeaching, subjectTeacherMap } from './useSectionTeaching.ts'
import { useTimetableSections } from './useTimetableSections.ts'
import type { Timetables } from './useTimetableView.ts'
import { useWaitingPeriods } from './useWaitingPeriods.ts'
import { WeeklyTimetableGrid } from './WeeklyTimetableGrid.tsx'
import { buildWeek, firstFreeCell, type TimetableCellTarget } from './week.ts'

interface SectionWeekProps extends Timetables {
  sectionId: Uuid
  teaching: SectionTeaching
  /** The period open in the dialog; "next" means the first free one. */
  assigning: TimetableCellTarget | 'next' | null
  onAssign: (target: TimetableCellTarget | 'next') => void
  onAssigned: () => void
  onCreate: () => void
}

const FIRST_PERIOD: TimetableCellTarget = { dayOfWeek: 1, periodIndex: 1, startsAt: '09:00', endsAt: '09:45' }

export function SectionWeek(props: SectionWeekProps) {
  const { instituteId, sectionId, teaching, bundle, writesEnabled, assigning, onAssign, onAssigned, onCreate } = props
  const isPhone = usePhone()
  const sections = useTimetableSections(instituteId)
  /** Teachers chosen on this page, by subject. */
  const [chosenTeachers, setChosenTeachers] = useState<ChosenTeachers>({})
  const { publish, busy } = usePublish(instituteId)
  // The table is below the visible part of the page, so render it after the first paint.
  const showsTable = usePainted()

  const slots = useMemo(() => slotsOfSection(bundle, sectionId), [bundle, sectionId])
  const [stored] = useState(() => loadSectionBellSchedule(sectionId, instituteId))
  const waiting = useWaitingPeriods(sectionId)
  const week = useMemo(() => {
    const schedule = stored ?? scheduleFromSlots([...slots, ...waiting])
    // Saved slots come last, so that they replace waiting ones in the same cell.
    return schedule && buildWeek(schedule, [...waiting, ...slots])
  }, [stored, slots, waiting])
  const sync = useOfflineSync()
  const openCell = useCallback(
    // A period waiting in the offline queue can't be edited, only discarded in the list of changes.
    (cell: TimetableCellTarget) =>
      waiting.some(({ id }) => id === cell.slot?.id) ? sync?.showChanges() : onAssign(cell),
    [waiting, sync, onAssign],
  )

  const section = sections.find(({ id }) => id === sectionId)
  const summary = bundle.sections.find((other) => other.sectionId === sectionId)
  const title = section?.label ?? (summary ? sectionTitle(summary) : `Section ${sectionId.slice(0, 8)}…`)
  const target = assigning === 'next' ? ((week && firstFreeCell(week)) ?? FIRST_PERIOD) : assigning
  const teacherOf = subjectTeacherMap(teaching.assignments, chosenTeachers)
  const view = { slots, assignmentLabels: teaching.labels, writesEnabled, mutating: busy, onAssign: openCell }

  return (
    <>
      <SectionToolbar
        title={isPhone && title}
        summary={summary}
        isDraftTable={stored !== null}
        writesEnabled={writesEnabled}
        busy={busy}
        onPublish={() => publish(sectionId, title)}
        onAddSlot={week ? undefined : () => onAssign('next')}
      />
      {teaching.hasFailed && <TeachingFailure teaching={teaching} />}
      {writesEnabled && !teaching.hasFailed && (
        <SubjectTeacherMap
          instituteId={instituteId}
          section={section}
          teaching={teaching}
          teacherOf={teacherOf}
          onChoose={(subjectId, teacherId) => setChosenTeachers((chosen) => ({ ...chosen, [subjectId]: teacherId }))}
          startsOpen={slots.length === 0}
        />
      )}
      {week && teaching.isLoading && (
        <Card>
          <ListSkeleton label="Loading timetable…" />
        </Card>
      )}
      {week &&
        !teaching.isLoading &&
        (isPhone ? (
          <DailyTimetable {...view} week={week} />
        ) : (
          <WeeklyTimetableGrid {...view} week={week} title={title} />
        ))}
      {!week && (
        <Card>
          <CardHeader title={title} hint="0 slots" />
          <NoTimetable
            title="No slots for this section"
            hints={{
              writer: 'Create a timetable for this class/section first, or add a slot.',
              reader: 'Timetable slots appear here once configured.',
            }}
            writesEnabled={writesEnabled}
            onCreate={onCreate}
          />
        </Card>
      )}
      {showsTable && writesEnabled && slots.length > 0 && (
        <SlotTable slots={slots} labels={teaching.labels} onEdit={onAssign} />
      )}
      {target && (
        <AssignPeriodDialog
          instituteId={instituteId}
          sections={sections}
          sectionId={sectionId}
          target={target}
          pair={pairOf(target.slot, teaching, teacherOf)}
          week={week}
          chosenTeachers={chosenTeachers}
          onClose={onAssigned}
        />
      )}
    </>
  )
}

function pairOf(
  slot: TimetableSlotItem | undefined,
  { assignments, teachers }: SectionTeaching,
  teacherOf: ReadonlyMap<Uuid, Uuid>,
) {
  const pair = assignments.find(({ id }) => id === slot?.teacherAssignmentId)
  if (!pair || teachers.some(({ value }) => value === pair.teacherId)) return pair
  return { subjectId: pair.subjectId, teacherId: teacherOf.get(pair.subjectId) ?? '' }
}

/** The section's slots in the order of the week. Of two slots in the same cell, the later one comes last. */
const slotsOfSection = ({ slots }: TimetableBundle, sectionId: Uuid) =>
  slots
    .filter((slot) => slot.sectionId === sectionId)
    .toSorted(
      (a, b) => a.dayOfWeek - b.dayOfWeek || a.periodIndex - b.periodIndex || (a.startsAt < b.startsAt ? -1 : 1),
    )
