import { useState } from 'react'
import type { DateKey } from '../core/format/dates.ts'
import { useDrafts } from '../core/storage/drafts.ts'
import { useUtcToday } from '../shell/useClock.ts'

/**
 * The day to mark unless the user has chosen another. After midnight, it stays the same until its unsaved marks are
 * saved, because they would vanish from the screen. `draftsOf` returns how the names of a day's drafts begin.
 */
export function useMarkingDay(draftsOf: (day: DateKey) => readonly string[]): DateKey {
  const today = useUtcToday()
  const [day, setDay] = useState(today)
  const drafts = Object.keys(useDrafts())
  const hasUnsaved = () => draftsOf(day).some((start) => drafts.some((name) => name.startsWith(start)))
  if (day !== today && !hasUnsaved()) setDay(today)
  return day
}
