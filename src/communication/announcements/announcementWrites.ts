import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, given } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import type { AnnouncementDto } from '../../data/announcements.ts'

/** What people decide about an announcement. The rest comes of what happens to it. */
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

const wireFields = (announcement: Partial<AnnouncementFields>) => ({
  title: announcement.title?.trim(),
  body: given(announcement.body, textOrNull),
  audience_scope: announcement.audienceScope,
  audience_label: announcement.audienceLabel,
  class_id: announcement.classId,
  section_id: announcement.sectionId,
  scheduled_at: announcement.scheduledAt,
  pinned: announcement.pinned,
  pin_until: announcement.pinUntil,
})

export async function createAnnouncement(
  { instituteId, publishNow, ...announcement }: AnnouncementCreateInput,
  client = getAdminApiClient(),
) {
  return client.post<AnnouncementDto>('/api/v1/announcements', {
    institute_id: requireUuid(instituteId, 'institute_id'),
    ...wireFields(announcement),
    publish_now: publishNow,
  })
}

/** An absent field stays as it is, null empties it. */
export async function updateAnnouncement(id: Uuid, changes: Partial<AnnouncementFields>, client = getAdminApiClient()) {
  return client.patch<AnnouncementDto>(announcementPath(id), changedFields(wireFields(changes)))
}

/** Puts it into the inbox of its whole audience. */
export async function publishAnnouncement(id: Uuid, client = getAdminApiClient()) {
  const record = announcementPath(id)
  const becomes = { status: 'published', publishedAt: new Date().toISOString() }
  return client.post<AnnouncementDto>(`${record}/publish`, undefined, { record, becomes })
}

export async function archiveAnnouncement(id: Uuid, client = getAdminApiClient()) {
  const record = announcementPath(id)
  return client.post<AnnouncementDto>(`${record}/archive`, undefined, { record, becomes: null })
}

export async function deleteAnnouncement(id: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(announcementPath(id))
}
