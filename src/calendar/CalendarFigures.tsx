import { CalendarDays } from 'lucide-react'
import { useMemo } from 'react'
import { KpiCard } from '../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../shell/kit/KpiGrid.tsx'
import { type CalendarEntry, yearFigures } from './calendarEntries.ts'

interface CalendarFiguresProps {
  year: string
  /** Null until loaded. */
  entries: readonly CalendarEntry[] | null
}

export function CalendarFigures({ year, entries }: CalendarFiguresProps) {
  const figures = useMemo(() => entries && yearFigures(entries, year), [entries, year])
  return (
    <KpiGrid>
      <KpiCard label="Calendar year" value={year} icon={<CalendarDays />} />
      <KpiCard label="Holidays" value={figures?.holidays} />
      <KpiCard label="Events" value={figures?.events} />
      <KpiCard label="Working days" value={figures?.workingDays} delta={year} />
    </KpiGrid>
  )
}
