import { formatDayLabel } from '../core/format/dates.ts'
import { Button } from '../shell/kit/Button.tsx'
import { blockPressesBriefly } from '../shell/kit/lists/useMovedRows.ts'
import type { useMarkingDay } from './useMarkingDay.ts'

interface UnsavedDayNoticeProps {
  marking: ReturnType<typeof useMarkingDay>
  /** Removes the filters that would hide the marks. `draftStart` is how the names of their drafts begin. */
  onShowMarks: (draftStart: string) => void
}

/** Leads to an earlier day whose marks were not saved, and from there back to today. */
export function UnsavedDayNotice({ marking, onShowMarks }: UnsavedDayNoticeProps) {
  const { date, today, isHeld, left, show } = marking
  if (!isHeld && !left) return null

  function showOther(button: HTMLElement) {
    // The button then leads back, so it ignores the second click of a double click.
    blockPressesBriefly(button)
    if (isHeld || !left) return show(today)
    show(left.day)
    onShowMarks(left.start)
  }

  return (
    <div role="status" className="tv-status-strip tv-status-strip--warning">
      <span className="tv-status-strip__text">
        {isHeld || !left
          ? `Showing ${formatDayLabel(date)}, because some of its marks were not saved that day.`
          : `Some marks of ${formatDayLabel(left.day)} have not been saved.`}
      </span>
      <Button type="button" size="sm" variant="outline" onClick={({ currentTarget }) => showOther(currentTarget)}>
        {isHeld ? 'Show today' : 'Show marks'}
      </Button>
    </div>
  )
}
