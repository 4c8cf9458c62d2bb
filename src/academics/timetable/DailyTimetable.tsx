import { useState } from 'react'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DayPicker } from './DayPicker.tsx'
import { PeriodCardList, type PeriodCardRow } from './PeriodCardList.tsx'
import { lessonOf } from './timetableWords.ts'
import { useTodayWeekday } from './today.ts'
import type { TimetableViewProps } from './WeeklyTimetableGrid.tsx'
import { hasPeriods, type WeekDay } from './week.ts'

/** The week on phones, one day at a time. */
export function DailyTimetable({ week, assignmentLabels, writesEnabled, mutating, onAssign }: TimetableViewProps) {
  const { days, rows, slotAt } = week
  const today = useTodayWeekday()
  const [picked, setPicked] = useState<string | null>(null)
  const day = days.find(({ name }) => name === (picked ?? today)) ?? days[0]
  if (!day || !hasPeriods(week)) {
    return <p className="tv-timetable-none">No working days or periods in this schedule.</p>
  }

  const countOf = ({ number, periods }: WeekDay) =>
    rows.filter(({ period }) => period !== null && period <= periods && slotAt(number, period)).length

  const cards = rows.flatMap(({ id, label, start, end, period }): PeriodCardRow[] => {
    const card = { id, label, time: `${start}–${end}` }
    if (period === null) return [{ ...card, subject: label, isBreak: true }]
    if (period > day.periods) return []
    const slot = slotAt(day.number, period)
    const { startsAt, endsAt } = slot ?? { startsAt: start, endsAt: end }
    const onOpen =
      writesEnabled && !mutating
        ? () => onAssign({ dayOfWeek: day.number, periodIndex: period, startsAt, endsAt, slot })
        : undefined
    if (!slot) return [{ ...card, emptyText: writesEnabled ? 'Assign subject' : 'Empty', onOpen }]
    return [
      {
        ...card,
        ...lessonOf(slot, assignmentLabels),
        time: `${startsAt}–${endsAt}`,
        room: slot.room,
        isDraft: slot.status === 'inactive',
        onOpen,
      },
    ]
  })

  return (
    <Card>
      <CardHeader title="Daily timetable" hint="Pick a day · tap a period to assign" />
      <DayPicker
        days={days.map(({ name }) => name)}
        selected={day.name}
        onSelect={setPicked}
        todayName={today}
        counts={Object.fromEntries(days.map((each) => [each.name, countOf(each)]))}
      />
      <PeriodCardList rows={cards} emptyMessage="No periods for this day." />
    </Card>
  )
}
