import { useState } from 'react'
import type { DateKey } from '../core/format/dates.ts'
import { useDrafts } from '../core/storage/drafts.ts'
import { useUtcToday } from '../shell/useClock.ts'

/**
 * The day to mark unless the user has chosen another. If it has unsaved marks at midnight, they would vanish from the
 * screen, so the day stays until the next midnight or until `showToday` is called. It also stays once the marks are
 * saved, because the user may still want to submit them. `draftsOf` returns how the names of a day's drafts begin.
 */
export function useMarkingDay(draftsOf: (day: DateKey) => readonly string[]) {
  const today = useUtcToday()
  const drafts = Object.keys(useDrafts())
  const [{ day, checkedOn }, setState] = useState({ day: today, checkedOn: today })
  const showToday = () => setState({ day: today, checkedOn: today })
  if (checkedOn !== today) {
    const hasUnsaved = draftsOf(day).some((start) => drafts.some((name) => name.startsWith(start)))
    setState({ day: hasUnsaved ? day : today, checkedOn: today })
  }
  return { day, isHeld: day !== today, showToday }
}
