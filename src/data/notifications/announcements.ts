import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { AudienceScope, IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { currentTime } from '../../core/timing/clock.ts'
import { audienceLabel } from '../classes/audienceLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import { ageLabel } from '../people/ageLabel.ts'

export interface AnnouncementDto {
  id: Uuid
  instituteId: Uuid
  title: string
  body: string | null
  status: 'draft' | 'scheduled' | 'published' | 'archived'
  audienceScope: AudienceScope
  /** "Teachers", "Classes · Class 10 · Sec A" */
  audienceLabel: string | null
  /** `classId` and `sectionId` are only set if `audienceScope` is "classes". */
  classId: Uuid | null
  sectionId: Uuid | null
  scheduledAt: IsoTime | null
  publishedAt: IsoTime | null
  createdAt: IsoTime
  views: number
  pinned: boolean
  pinUntil: IsoTime | null
}

export interface AnnouncementListItem extends Pick<AnnouncementDto, 'audienceScope' | 'sectionId' | 'scheduledAt'> {
  id: Uuid
  title: string
  body?: string
  /** The audience as a label. */
  audience: string
  author: string
  views: number
  /** How long ago the announcement was published, or when it will be published. A dash for a draft. */
  when: string
  /** Null if it is not published yet. */
  publishedAt: IsoTime | null
  pinned: boolean
  status: AnnouncementDto['status']
}

interface AnnouncementFilter {
  instituteId: Uuid
  status?: AnnouncementDto['status']
  audienceScope?: AudienceScope
  pinned?: boolean
}

async function listAnnouncements(filter: AnnouncementFilter, client = getAdminApiClient()) {
  const { instituteId, status, audienceScope: audience_scope, pinned } = filter
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AnnouncementDto[]>(
    withQuery('/api/v1/announcements', { institute_id, status, audience_scope, pinned }),
  )
}

export function announcementWhenLabel(time: IsoTime | null | undefined, now = currentTime()): string {
  const date = new Date(time ?? '')
  return date.getTime() > now ? `Scheduled · ${shortMoment(date)}` : ageLabel(time, now)
}

function announcementDtoToItem(announcement: AnnouncementDto): AnnouncementListItem {
  const { id, title, body, views, pinned, status, audienceScope, sectionId, scheduledAt } = announcement
  const publishedAt = status === 'published' ? (announcement.publishedAt ?? announcement.createdAt) : null
  return {
    id,
    title,
    body: body ?? undefined,
    audience: audienceLabel(announcement),
    author: 'Admin',
    views: views ?? 0,
    when: status === 'scheduled' ? announcementWhenLabel(scheduledAt) : ageLabel(publishedAt),
    publishedAt,
    pinned,
    status,
    audienceScope,
    sectionId,
    scheduledAt,
  }
}

export const announcementDtosToItems = (announcements: AnnouncementDto[]): AnnouncementListItem[] =>
  requireList(announcements, 'Announcements')
    .filter(({ status }) => status !== 'archived')
    .map(announcementDtoToItem)

export async function loadAnnouncementsList(instituteId: Uuid | null): Promise<AdminListResult<AnnouncementListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listAnnouncements({ instituteId: id }),
    announcementDtosToItems,
    'Failed to load announcements',
  )
}

export const announcementsQuery = instituteQuery(adminQueryKeys.announcements, loadAnnouncementsList)
export const useAnnouncementsListQuery = adminQueryHook(announcementsQuery)
