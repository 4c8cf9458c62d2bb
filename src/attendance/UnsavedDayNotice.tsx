import { useState } from 'react'
import { formatDayLabel } from '../core/format/dates.ts'
import { discardDrafts } from '../core/storage/drafts.ts'
import { Button } from '../shell/kit/Button.tsx'
import { blockPressesBriefly } from '../shell/kit/lists/useMovedRows.ts'
import { ConfirmDialog } from '../shell/kit/panels/ConfirmDialog.tsx'
import type { useMarkingDay } from './useMarkingDay.ts'

interface UnsavedDayNoticeProps {
  marking: ReturnType<typeof useMarkingDay>
  /** How the names of the drafts of the register on screen begin, up to the day. Undefined if there is none. */
  shownStart: string | undefined
  /** Removes the filters that would hide the marks. `draftStart` is how the names of their drafts begin. */
  onShowMarks: (draftStart: string) => void
}

/** Leads to an earlier day whose marks were not saved, and from there back to today. */
export function UnsavedDayNotice({ marking, shownStart, onShowMarks }: UnsavedDayNoticeProps) {
  const { date, today, isHeld, left, show } = marking
  const [isAsking, setIsAsking] = useState(false)
  if (!isHeld && !left) return null
  const shown = marking.drafts.filter(({ start }) => start === shownStart)

  function showOther(button: HTMLElement) {
    // The button then leads back, so it ignores the second click of a double click.
    blockPressesBriefly(button)
    if (isHeld || !left) return show(today)
    show(left.day)
    onShowMarks(left.start)
  }

  function discard() {
    discardDrafts(shown.map(({ name }) => name))
    setIsAsking(false)
    show(today)
  }

  return (
    <div role="status" className="tv-status-strip tv-status-strip--warning">
      <span className="tv-status-strip__text">
        {isHeld || !left
          ? `Showing ${formatDayLabel(date)}, because some of its marks were not saved that day.`
          : `Some marks of ${formatDayLabel(left.day)} have not been saved.`}
      </span>
      <span className="tv-status-strip__actions">
        {/* Some marks can no longer be saved, for example if the attendance rules have changed since. */}
        {isHeld && shown.length > 0 && (
          // May appear in place of "Show marks", so it ignores the second click of a double click.
          <Button ref={blockPressesBriefly} type="button" size="sm" variant="ghost" onClick={() => setIsAsking(true)}>
            Discard marks
          </Button>
        )}
        <Button type="button" size="sm" variant="outline" onClick={({ currentTarget }) => showOther(currentTarget)}>
          {isHeld ? 'Show today' : 'Show marks'}
        </Button>
      </span>
      {isAsking && (
        <ConfirmDialog
          title="Discard marks?"
          subtitle={formatDayLabel(date)}
          danger
          confirmLabel="Discard"
          onConfirm={discard}
          onClose={() => setIsAsking(false)}
        >
          The marks of this register that were not saved will be lost.
        </ConfirmDialog>
      )}
    </div>
  )
}
