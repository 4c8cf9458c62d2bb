import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, given, toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { currentDate } from '../../core/timing/clock.ts'
import type { AnnouncementDto } from '../../data/notifications/announcements.ts'

/** The fields that users can set. Actions such as publishing set the others. */
type AnnouncementFields = Pick<
  AnnouncementDto,
  'title' | 'body' | 'audienceScope' | 'audienceLabel' | 'classId' | 'sectionId' | 'scheduledAt' | 'pinned' | 'pinUntil'
>

interface AnnouncementCreateInput extends Partial<AnnouncementFields> {
  instituteId: Uuid
  title: string
  publishNow: boolean
}

const announcementPath = (id: Uuid) => `/api/v1/announcements/${requireUuid(id, 'announcement_id')}`

const trimmed = <Fields extends Partial<AnnouncementFields>>(announcement: Fields) => ({
  ...announcement,
  title: announcement.title?.trim(),
  body: given(announcement.body, textOrNull),
})

export async function createAnnouncement(announcement: AnnouncementCreateInput, client = getAdminApiClient()) {
  const instituteId = requireUuid(announcement.instituteId, 'institute_id')
  const { title, body, audienceScope, classId, sectionId } = announcement
  const recognise = { like: { title, body, audienceScope, classId, sectionId } }
  const wire = toWire({ ...trimmed(announcement), instituteId })
  return client.post<AnnouncementDto>('/api/v1/announcements', wire, { recognise })
}

/** Missing fields stay unchanged; null clears a field. */
export async function updateAnnouncement(id: Uuid, changes: Partial<AnnouncementFields>, client = getAdminApiClient()) {
  return client.patch<AnnouncementDto>(announcementPath(id), changedFields(toWire(trimmed(changes))))
}

/** Sends the announcement to the inboxes of its whole audience. */
export async function publishAnnouncement(id: Uuid, client = getAdminApiClient()) {
  const record = announcementPath(id)
  const expectedFields = { status: 'published', publishedAt: currentDate().toISOString() }
  return client.post<AnnouncementDto>(`${record}/publish`, undefined, { record, expectedFields: expectedFields })
}

export async function archiveAnnouncement(id: Uuid, client = getAdminApiClient()) {
  const record = announcementPath(id)
  return client.post<AnnouncementDto>(`${record}/archive`, undefined, { record, expectedFields: null })
}

export async function deleteAnnouncement(id: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(announcementPath(id))
}
