import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { EventDto } from '../data/events.ts'

/** What people decide about an event. The rest comes of what happens to it. */
type EventFields = Omit<EventDto, 'id' | 'instituteId' | 'published' | 'rsvpCount' | 'cancelled' | 'cancellationReason'>

type EventCreateInput = Pick<EventDto, 'instituteId' | 'title' | 'kind' | 'source' | 'startsOn'> &
  Partial<EventFields & Pick<EventDto, 'published'>>

const eventPath = (eventId: Uuid) => `/api/v1/events/${requireUuid(eventId, 'event_id')}`

const wireFields = (event: Partial<EventFields>) => ({
  title: event.title?.trim(),
  kind: event.kind,
  custom_kind_label: event.customKindLabel,
  source: event.source,
  starts_on: event.startsOn,
  ends_on: event.endsOn,
  start_time: event.startTime,
  end_time: event.endTime,
  audience_scope: event.audienceScope,
  audience_label: event.audienceLabel,
  class_id: event.classId,
  section_id: event.sectionId,
  location: event.location,
  description: event.description,
  reminder: event.reminder,
  banner_asset_path: event.bannerAssetPath,
  registration_required: event.registrationRequired,
  recurrence: event.recurrence,
})

export async function createEvent({ published, ...event }: EventCreateInput, client = getAdminApiClient()) {
  return client.post<EventDto>('/api/v1/events', {
    institute_id: requireUuid(event.instituteId, 'institute_id'),
    ...wireFields(event),
    published,
  })
}

/** An absent field stays as it is, null empties it. */
export async function updateEvent(eventId: Uuid, changes: Partial<EventFields>, client = getAdminApiClient()) {
  return client.patch<EventDto>(eventPath(eventId), changedFields(wireFields(changes)))
}

/** Informs the audience. */
export async function publishEvent(eventId: Uuid, client = getAdminApiClient()) {
  return client.post<EventDto>(`${eventPath(eventId)}/publish`, undefined, { becomes: { published: true } })
}

/** Informs the audience, with the reason, if it knows of the event. */
export async function cancelEvent(
  eventId: Uuid,
  { cancellationReason }: { cancellationReason?: string } = {},
  client = getAdminApiClient(),
) {
  const body = { cancellation_reason: cancellationReason }
  return client.post<EventDto>(`${eventPath(eventId)}/cancel`, body, { becomes: null })
}

export async function deleteEvent(eventId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(eventPath(eventId))
}
