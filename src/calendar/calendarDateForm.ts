import { given } from '../core/api/changes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { textOrNull } from '../core/format/textOrNull.ts'
import type { CalendarListItem } from '../data/calendar.ts'

interface CalendarDateForm {
  title: string
  date: DateKey
  category: keyof typeof CATEGORY_KINDS
  description: string
  from: string
  to: string
}

/** The service's names of the two categories. */
const CATEGORY_KINDS = { holiday: 'holiday', event: 'function' } as const

export const blankCalendarDate = (date: DateKey): CalendarDateForm => ({
  title: '',
  date,
  category: 'holiday',
  description: '',
  from: '',
  to: '',
})

export const calendarDateForm = ({
  title,
  date,
  kind,
  description = '',
  time = '',
  endTime = '',
}: CalendarListItem): CalendarDateForm => ({
  title,
  date,
  category: kind === 'holiday' ? 'holiday' : 'event',
  description,
  from: time,
  to: endTime,
})

const REQUIRED = 'Title and date are required'
export const calendarDateRules = ({ title, date, category, from, to }: CalendarDateForm) => ({
  title: !title.trim() && REQUIRED,
  date: !date && REQUIRED,
  to: category === 'event' && to !== '' && to < from && 'The end cannot be before the start.',
})

/** The changed fields as the service expects them. A holiday has no times, even if some were entered before. */
export function calendarDateFields(fields: Partial<CalendarDateForm>, category: CalendarDateForm['category']) {
  const { title, date, description, from, to } = category === 'holiday' ? { ...fields, from: '', to: '' } : fields
  return {
    title,
    kind: CATEGORY_KINDS[category],
    startsOn: date,
    startTime: given(from, textOrNull),
    endTime: given(to, textOrNull),
    description: given(description, textOrNull),
  }
}
