import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../core/query/useAdminQuery.ts'
import { clockLabel } from './clockLabel.ts'
import { type EventDto, eventKindLabel, listCalendarEvents } from './events.ts'
import { type AdminListResult, loadMappedList, requireList } from './loading.ts'

export interface CalendarListItem {
  id: Uuid
  title: string
  date: DateKey
  /** The last day, when there are several. */
  endDate?: DateKey
  time?: string
  endTime?: string
  /** The kind, or the custom kind's own name. */
  kind: string
  description?: string
}

function calendarEventDtoToItem(event: EventDto): CalendarListItem {
  const { id, title, startsOn, endsOn, startTime, endTime, description } = event
  return {
    id,
    title: title?.trim() || 'Untitled',
    // An event without a start date is shown on no day.
    date: startsOn ?? '',
    endDate: endsOn && endsOn !== startsOn ? endsOn : undefined,
    time: clockLabel(startTime) || undefined,
    endTime: clockLabel(endTime) || undefined,
    kind: eventKindLabel(event),
    description: description?.trim() || undefined,
  }
}

function calendarEventDtosToItems(events: EventDto[]): CalendarListItem[] {
  return requireList(events, 'Calendar').map(calendarEventDtoToItem)
}

export async function loadCalendarList(instituteId: Uuid | null): Promise<AdminListResult<CalendarListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listCalendarEvents({ instituteId: id }),
    calendarEventDtosToItems,
    'Failed to load calendar',
  )
}

export const calendarQuery = instituteQuery(adminQueryKeys.calendar, loadCalendarList)
export const useCalendarListQuery = adminQueryHook(calendarQuery)
