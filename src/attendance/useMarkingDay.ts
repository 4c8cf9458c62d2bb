import { useState } from 'react'
import type { DateKey } from '../core/format/dates.ts'
import { useDrafts } from '../core/storage/drafts.ts'
import { useUtcToday } from '../shell/useClock.ts'

/**
 * The day to mark: the one chosen in the URL, otherwise today. If today has unsaved marks at midnight, they would vanish
 * from the screen, so the day stays until the next midnight or until another one is shown. It also stays once the marks
 * are saved, because the user may still want to submit them.
 *
 * `draftStarts` are the beginnings of the names of the drafts, up to the day.
 */
export function useMarkingDay(chosen: DateKey, draftStarts: readonly string[]) {
  const today = useUtcToday()
  const unsaved = Object.keys(useDrafts()).flatMap((name) => {
    const start = draftStarts.find((one) => name.startsWith(one))
    return start === undefined ? [] : [{ name, start, day: name.slice(start.length, start.length + today.length) }]
  })
  const [{ day, checkedOn }, setState] = useState({ day: today, checkedOn: today })
  const show = (next: DateKey) => setState({ day: next, checkedOn: today })
  if (checkedOn !== today) show(unsaved.some((one) => one.day === day) ? day : today)

  const date = chosen || day
  const earlier = unsaved.filter((one) => one.day < today && one.day !== date)
  return {
    date,
    today,
    isHeld: date !== today && !chosen,
    /** The drafts of the day shown. */
    drafts: unsaved.filter((one) => one.day === date),
    /** The latest earlier day with unsaved marks, for example from before the page was closed overnight. */
    left: earlier.toSorted((a, b) => b.day.localeCompare(a.day))[0],
    show,
  }
}
