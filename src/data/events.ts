import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { AudienceScope, ClockTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

export type EventKind = 'holiday' | 'exam' | 'meeting' | 'function' | 'custom'
export type EventReminder = 'none' | 'one_hour' | 'one_day' | 'one_week_one_day'

/** One record serves the academic calendar and the events page; `source` tells them apart. */
export interface EventDto {
  id: Uuid
  instituteId: Uuid
  source: 'calendar' | 'events'
  title: string
  kind: EventKind
  /** With the kind "custom". */
  customKindLabel: string | null
  startsOn: DateKey
  /** Null: one day. */
  endsOn: DateKey | null
  /** Null: all day. */
  startTime: ClockTime | null
  endTime: ClockTime | null
  audienceScope: AudienceScope
  /** Shown as it comes: "Classes · Class 10 · Sec A". */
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

export async function listCalendarEvents({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<EventDto[]>(withQuery('/api/v1/events/calendar', { institute_id }))
}
