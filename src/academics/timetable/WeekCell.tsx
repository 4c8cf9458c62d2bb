import { memo } from 'react'
import type { TimetableSlotItem } from '../../data/academics/timetable.ts'
import { subjectColorClasses } from './subjectColors.ts'
import { lessonOf } from './timetableWords.ts'
import type { Cell, TimetableCellTarget } from './week.ts'

interface WeekCellProps {
  dayOfWeek: number
  column: number
  /** "Monday, P2", for screen readers. */
  place: string
  period: number
  start: string
  end: string
  /** Whether the day has this period. */
  isTaught: boolean
  slot: TimetableSlotItem | undefined
  labels: ReadonlyMap<string, string>
  isCurrent: boolean
  mutating: boolean
  onEnter: (cell: Cell) => void
  /** Undefined for users who can't edit. */
  onAssign: ((cell: TimetableCellTarget) => void) | undefined
}

/** Memoized, so that moving the focus or saving a period re-renders only the affected cells. */
export const WeekCell = memo(function WeekCell(props: WeekCellProps) {
  const { dayOfWeek, column, place, period, start, end, isTaught, slot, labels, isCurrent, onEnter, onAssign } = props
  if (!isTaught) return <td className="tv-week__untaught">—</td>

  // Each saved lesson has its own time, which may differ from this device's schedule.
  const { startsAt, endsAt } = slot ?? { startsAt: start, endsAt: end }
  const ownTime = startsAt === start && endsAt === end ? '' : `${startsAt}–${endsAt}`
  const content = slot ? <LessonText slot={slot} labels={labels} time={ownTime} /> : onAssign ? 'Assign' : 'Empty'
  const look = slot
    ? `tv-lesson ${subjectColorClasses(lessonOf(slot, labels).subject)} ${slot.status === 'inactive' ? 'tv-lesson--draft' : ''}`
    : 'tv-lesson tv-lesson--free'
  if (!onAssign) {
    return (
      <td>
        <div className={look}>{content}</div>
      </td>
    )
  }
  return (
    <td>
      <button
        type="button"
        className={look}
        data-cell={`${column}-${period}`}
        tabIndex={isCurrent ? 0 : -1}
        disabled={props.mutating}
        onFocus={() => onEnter([column, period])}
        onClick={() => onAssign({ dayOfWeek, periodIndex: period, startsAt, endsAt, slot })}
      >
        {content}
        <span className="tv-visually-hidden">, {place}</span>
      </button>
    </td>
  )
})

interface LessonTextProps extends Pick<WeekCellProps, 'labels'> {
  slot: TimetableSlotItem
  /** The lesson's time; "" if it is the same as the row's time. */
  time: string
}

function LessonText({ slot, labels, time }: LessonTextProps) {
  const { subject, teacher } = lessonOf(slot, labels)
  const isDraft = slot.status === 'inactive'
  return (
    <>
      <span className="tv-lesson__subject">{subject}</span>
      <span className="tv-lesson__teacher">{teacher || (isDraft && 'draft')}</span>
      {(time || slot.room) && <span className="tv-lesson__room">{[time, slot.room].filter(Boolean).join(' · ')}</span>}
      {isDraft && teacher && <span className="tv-visually-hidden">, draft</span>}
    </>
  )
}
