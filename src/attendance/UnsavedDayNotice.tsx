import { type DateKey, formatDayLabel } from '../core/format/dates.ts'
import { useUtcToday } from '../shell/useClock.ts'

/** Says why a page that was left open overnight still shows the day before. */
export function UnsavedDayNotice({ day }: { day: DateKey }) {
  if (day === useUtcToday()) return null
  return (
    <p role="status" className="tv-status-strip tv-status-strip--warning">
      Still showing {formatDayLabel(day)}, because some of its marks are not saved.
    </p>
  )
}
