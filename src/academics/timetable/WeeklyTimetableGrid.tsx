import { Coffee, Utensils } from 'lucide-react'
import { type KeyboardEvent, memo, useState } from 'react'
import type { TimetableSlotItem } from '../../data/academics/timetable.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { type BellItem, isLunch } from './bellSchedule.ts'
import { SubjectLegend } from './SubjectLegend.tsx'
import { useTodayWeekday } from './today.ts'
import { WeekCell } from './WeekCell.tsx'
import { type Cell, hasPeriods, nextCellByKey, type TimetableCellTarget, type Week } from './week.ts'

export interface TimetableViewProps {
  week: Week
  slots: readonly TimetableSlotItem[]
  /** "Mathematics · Asha Rao" by assignment. */
  assignmentLabels: ReadonlyMap<string, string>
  writesEnabled: boolean
  /** Whether a change is being sent. */
  mutating: boolean
  /** Memoize it with `useCallback`, because a new function re-renders all cells. */
  onAssign: (cell: TimetableCellTarget) => void
}

/**
 * A section's week. Arrow keys move between periods and Enter opens one. Memoized, so that opening a dialog does not
 * re-render it.
 */
export const WeeklyTimetableGrid = memo(function WeeklyTimetableGrid(view: TimetableViewProps & { title: string }) {
  const { title, week, slots, assignmentLabels, writesEnabled, mutating, onAssign } = view
  const { days, rows } = week
  /** The one cell that can be focused with Tab. */
  const [current, setCurrent] = useState<Cell>([0, 1])
  const today = useTodayWeekday()

  function walk(event: KeyboardEvent<HTMLElement>) {
    const next = writesEnabled && nextCellByKey(days, current, event.key)
    if (!next) return
    event.preventDefault()
    event.currentTarget.querySelector<HTMLElement>(`[data-cell="${next.join('-')}"]`)?.focus()
  }

  if (!hasPeriods(week)) {
    return (
      <p className="tv-timetable-none">No working days or periods in this schedule. Edit the template and recreate.</p>
    )
  }
  return (
    <Card className="tv-week-card">
      <CardHeader
        title={title}
        hint="Days across the top · periods on the left · color by subject"
        action={<SubjectLegend slots={slots} labels={assignmentLabels} />}
      />
      <div className="tv-week" data-swipe-nav-ignore>
        {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-to-interactive-role -- arrow keys walk its cells */}
        <table role="grid" aria-label={title} className="tv-week__table" onKeyDown={walk}>
          <thead>
            <tr>
              <th scope="col">Period</th>
              {days.map(({ name }) => (
                <th key={name} scope="col" aria-current={name === today ? 'date' : undefined}>
                  {name.slice(0, 3)}
                  <span className="tv-week__rest-of-name">{name.slice(3)}</span>
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {rows.map((row) => {
              const { id, label, start, end, period } = row
              if (period === null) return <BreakRow key={id} item={row} columns={days.length + 1} />
              return (
                <tr key={id}>
                  <th scope="row">
                    {label}
                    <span className="tv-week__time">
                      {start}–{end}
                    </span>
                  </th>
                  {days.map((day, column) => (
                    <WeekCell
                      key={day.name}
                      dayOfWeek={day.number}
                      column={column}
                      place={`${day.name}, ${label}`}
                      period={period}
                      start={start}
                      end={end}
                      isTaught={period <= day.periods}
                      slot={week.slotAt(day.number, period)}
                      labels={assignmentLabels}
                      isCurrent={current[0] === column && current[1] === period}
                      mutating={mutating}
                      onEnter={setCurrent}
                      onAssign={writesEnabled ? onAssign : undefined}
                    />
                  ))}
                </tr>
              )
            })}
          </tbody>
        </table>
      </div>
    </Card>
  )
})

function BreakRow({ item, columns }: { item: BellItem; columns: number }) {
  const hasLunch = isLunch(item)
  return (
    <tr>
      <td colSpan={columns} className={`tv-week__break ${hasLunch ? 'tv-week__break--lunch' : ''}`}>
        <span>
          {hasLunch ? <Utensils aria-hidden="true" /> : <Coffee aria-hidden="true" />}
          {item.label} · {item.start} – {item.end}
        </span>
      </td>
    </tr>
  )
}
