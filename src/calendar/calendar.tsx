import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { DateKey } from '../core/format/dates.ts'
import { isListKnown } from '../core/listState.ts'
import type { CalendarListItem } from '../data/calendar.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { useToday } from '../shell/useClock.ts'
import { useWriteGuard } from '../shell/writes/writeGuard.tsx'
import { CalendarDateDialog } from './CalendarDateDialog.tsx'
import { CalendarFigures } from './CalendarFigures.tsx'
import { CalendarMonthView } from './CalendarMonthView.tsx'
import { CalendarState } from './CalendarState.tsx'
import { CalendarViewSwitch } from './CalendarViewSwitch.tsx'
import { CalendarYearView } from './CalendarYearView.tsx'
import { DayEntries } from './DayEntries.tsx'
import { MissingFestivals } from './MissingFestivals.tsx'
import { shownDate } from './shownDate.ts'
import { useCalendar } from './useCalendar.ts'
import './calendar.css'

export const component = institutePage({ date: '' }, function CalendarPage({ instituteId, filters, setFilters }) {
  const today = useToday()
  const { year, month, day } = shownDate(filters.date, today)
  const { list, entries } = useCalendar(instituteId, year)
  const { guardWriteAction } = useWriteGuard()
  /** The open dialog. Without a date, it suggests today, even if it stays open overnight. */
  const [open, setOpen] = useState<{ date: DateKey | null; entry?: CalendarListItem } | null>(null)
  const canWrite = instituteId !== null

  const show = (date: string) => setFilters({ date })
  const add = (date: DateKey | null) => guardWriteAction(() => setOpen({ date }))

  return (
    <AppShell
      eyebrow="Institute"
      title="Calendar"
      subtitle="Year view for next events · month grid to add holidays and events"
      titleActions={<CalendarViewSwitch year={year} month={month} currentMonth={today.slice(0, 7)} onShow={show} />}
      actions={
        canWrite && (
          <Button type="button" variant="primary" onClick={() => add(day)}>
            <Plus aria-hidden="true" /> Add date
          </Button>
        )
      }
    >
      <CalendarFigures year={year} entries={isListKnown(list) ? entries : null} />
      <MissingFestivals year={year} />
      <CalendarState list={list} isMonth={month !== null} />
      {list.rowsValid && !month && <CalendarYearView year={year} entries={entries} />}
      {list.rowsValid && month && (
        <CalendarMonthView
          month={month}
          entries={entries}
          selected={day}
          canWrite={canWrite}
          onMonth={show}
          onDay={(date, isFree) => {
            show(date)
            if (isFree && canWrite) add(date)
          }}
        />
      )}
      {list.rowsValid && day && (
        <DayEntries
          key={day}
          day={day}
          entries={entries}
          canWrite={canWrite}
          onAdd={() => add(day)}
          onEdit={(entry) => guardWriteAction(() => setOpen({ date: day, entry }))}
        />
      )}
      {instituteId && open && (
        <CalendarDateDialog
          instituteId={instituteId}
          entry={open.entry}
          date={open.date ?? today}
          onClose={() => setOpen(null)}
        />
      )}
    </AppShell>
  )
})
