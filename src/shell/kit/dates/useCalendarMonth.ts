import { useState } from 'react'
import type { DateKey } from '../../../core/format/dates.ts'
import { initialCalendarMonth } from './dateText.ts'

/** The month that a calendar shows. It follows the selected day, and the user can turn to other months in between. */
export function useCalendarMonth(day: DateKey) {
  const [shown, setShown] = useState(() => ({ day, month: initialCalendarMonth(day) }))
  if (shown.day !== day) setShown({ day, month: initialCalendarMonth(day) })
  return [shown.month, (month: Date) => setShown({ day, month })] as const
}
