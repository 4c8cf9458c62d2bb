import { useState } from 'react'
import type { DateKey } from '../../../core/format/dates.ts'
import { initialCalendarMonth } from './dateText.ts'

/** The month a calendar shows: that of its day whenever the day changes, freely turned in between. */
export function useCalendarMonth(day: DateKey) {
  const [shown, setShown] = useState(() => ({ day, month: initialCalendarMonth(day) }))
  if (shown.day !== day) setShown({ day, month: initialCalendarMonth(day) })
  return [shown.month, (month: Date) => setShown({ day, month })] as const
}
