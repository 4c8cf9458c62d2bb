import { type DateKey, formatDayLabel } from '../core/format/dates.ts'
import { Button } from '../shell/kit/Button.tsx'

interface UnsavedDayNoticeProps {
  day: DateKey
  onShowToday: () => void
}

/** Says why a page that was left open overnight still shows the day before. */
export const UnsavedDayNotice = ({ day, onShowToday }: UnsavedDayNoticeProps) => (
  <div role="status" className="tv-status-strip tv-status-strip--warning">
    <span className="tv-status-strip__text">
      Still showing {formatDayLabel(day)}, because some of its marks were not saved overnight.
    </span>
    <Button type="button" size="sm" variant="outline" onClick={onShowToday}>
      Show today
    </Button>
  </div>
)
