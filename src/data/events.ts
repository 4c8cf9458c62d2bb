import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { AudienceScope, ClockTime, Uuid } from '../core/api/wireTypes.ts'
import { dateFormat } from '../core/format/dateFormat.ts'
import type { DateKey } from '../core/format/dates.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../core/query/useAdminQuery.ts'
import { audienceLabel } from './classes/audienceLabel.ts'
import { clockLabel } from './clockLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from './loading.ts'

export type EventKind = 'holiday' | 'exam' | 'meeting' | 'function' | 'custom'
export type EventReminder = 'none' | 'one_hour' | 'one_day' | 'one_week_one_day'

/** One record serves the academic calendar and the events page; `source` tells them apart. */
export interface EventDto {
  id: Uuid
  instituteId: Uuid
  source: 'calendar' | 'events'
  title: string
  kind: EventKind
  /** Only with the kind "custom". */
  customKindLabel: string | null
  startsOn: DateKey
  /** Null: one day. */
  endsOn: DateKey | null
  /** Null: all day. */
  startTime: ClockTime | null
  endTime: ClockTime | null
  audienceScope: AudienceScope
  /** The audience as text: "Classes · Class 10 · Sec A". */
  audienceLabel: string | null
  classId: Uuid | null
  sectionId: Uuid | null
  location: string | null
  description: string | null
  reminder: EventReminder
  rsvpCount: number | null
  published: boolean
  bannerAssetPath: string | null
  registrationRequired: boolean
  recurrence: unknown
  cancelled: boolean
  cancellationReason: string | null
}

export interface EventListItem {
  id: Uuid
  title: string
  startsOn: DateKey
  /** "Jun 5 – Jun 7 · 09:30 AM" */
  date: string
  /** The kind, or the custom kind's own name. */
  type: string
  audience: string
  location: string
  description?: string
  reminder: string
  rsvp?: number
  published: boolean
}

interface EventFilter {
  instituteId: Uuid
  source?: EventDto['source']
  kind?: EventKind
  published?: boolean
  from?: DateKey
  to?: DateKey
  includeCancelled?: boolean
}

async function listEvents(filter: EventFilter, client = getAdminApiClient()) {
  const { instituteId, source, kind, published, from, to, includeCancelled: include_cancelled } = filter
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<EventDto[]>(
    withQuery('/api/v1/events', { institute_id, source, kind, published, from, to, include_cancelled }),
  )
}

export async function listCalendarEvents({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<EventDto[]>(withQuery('/api/v1/events/calendar', { institute_id }))
}

export const EVENT_REMINDER_LABELS: Record<EventReminder, string> = {
  none: 'No reminder',
  one_day: '1 day before',
  one_hour: '1 hour before',
  one_week_one_day: '1 week + 1 day',
}

/** Shown for an event without a location. */
export const UNKNOWN_LOCATION = 'TBD'

const shortDay = dateFormat({ month: 'short', day: 'numeric' })
const shortTime = dateFormat({ hour: '2-digit', minute: '2-digit' })

export function formatEventDateLabel({
  startsOn,
  endsOn,
  startTime,
}: Pick<EventDto, 'startsOn' | 'endsOn' | 'startTime'>) {
  const time = clockLabel(startTime)
  const start = new Date(`${startsOn}T${time || '00:00'}`)
  if (Number.isNaN(start.getTime())) return startsOn || 'No date'
  const end = endsOn && endsOn !== startsOn ? ` – ${shortDay.format(new Date(`${endsOn}T00:00`))}` : ''
  return `${shortDay.format(start)}${end} · ${time ? shortTime.format(start) : 'All day'}`
}

export const eventKindLabel = ({ kind, customKindLabel }: Pick<EventDto, 'kind' | 'customKindLabel'>): string =>
  (kind === 'custom' && customKindLabel?.trim()) || kind || 'event'

function eventDtoToListItem(event: EventDto): EventListItem {
  return {
    id: event.id,
    title: event.title?.trim() || 'Untitled event',
    startsOn: event.startsOn ?? '',
    date: formatEventDateLabel(event),
    type: eventKindLabel(event),
    audience: audienceLabel(event),
    location: event.location?.trim() || UNKNOWN_LOCATION,
    description: event.description?.trim() || undefined,
    reminder: EVENT_REMINDER_LABELS[event.reminder] ?? event.reminder,
    rsvp: event.rsvpCount ?? undefined,
    published: Boolean(event.published),
  }
}

function eventDtosToListItems(events: EventDto[]): EventListItem[] {
  return requireList(events, 'Events').map(eventDtoToListItem)
}

export async function loadEventsList(instituteId: Uuid | null): Promise<AdminListResult<EventListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listEvents({ instituteId: id, source: 'events' }),
    eventDtosToListItems,
    'Failed to load events',
  )
}

export const eventsQuery = instituteQuery(adminQueryKeys.events, loadEventsList)
export const useEventsListQuery = adminQueryHook(eventsQuery)
