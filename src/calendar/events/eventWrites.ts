import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { EventDto } from '../../data/events.ts'

/** The fields that users can set. Actions such as publishing set the others. */
type EventFields = Omit<EventDto, 'id' | 'instituteId' | 'published' | 'rsvpCount' | 'cancelled' | 'cancellationReason'>

type EventCreateInput = Pick<EventDto, 'instituteId' | 'title' | 'kind' | 'source' | 'startsOn'> &
  Partial<EventFields & Pick<EventDto, 'published'>>

const eventPath = (eventId: Uuid) => `/api/v1/events/${requireUuid(eventId, 'event_id')}`

export async function createEvent(event: EventCreateInput, client = getAdminApiClient()) {
  const instituteId = requireUuid(event.instituteId, 'institute_id')
  const { title, kind, source, startsOn } = event
  const list = withQuery('/api/v1/events', toWire({ instituteId, source, from: startsOn, to: startsOn }))
  const recognise = { in: list, like: { title, kind, source, startsOn } }
  const body = toWire({ ...event, instituteId, title: title.trim() })
  return client.post<EventDto>('/api/v1/events', body, { recognise })
}

/** Missing fields stay unchanged; null clears a field. */
export async function updateEvent(eventId: Uuid, changes: Partial<EventFields>, client = getAdminApiClient()) {
  return client.patch<EventDto>(eventPath(eventId), changedFields(toWire({ ...changes, title: changes.title?.trim() })))
}

/** Also notifies the event's audience. */
export async function publishEvent(eventId: Uuid, client = getAdminApiClient()) {
  return client.post<EventDto>(`${eventPath(eventId)}/publish`, undefined, { expectedFields: { published: true } })
}

/** Notifies the audience with the reason, if the event was published. */
export async function cancelEvent(
  eventId: Uuid,
  { cancellationReason }: { cancellationReason?: string } = {},
  client = getAdminApiClient(),
) {
  const body = toWire({ cancellationReason })
  return client.post<EventDto>(`${eventPath(eventId)}/cancel`, body, { expectedFields: null })
}

export async function deleteEvent(eventId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(eventPath(eventId))
}
