/*
 * Adds four announcements to one institute: a draft, a scheduled one and two that are published.
 * The inner add function supplies the defaults and the dates, so an entry names just what differs.
 * Sections must exist beforehand, because the last entry is meant for one of them.
 */
import type { AnnouncementDto } from '../../src/data/notifications/announcements.ts'
import { addDays, earlier, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { sectionNamed } from './academics.ts'
import { NEEMGROVE as place } from './place.ts'

export function addAnnouncements(world: World) {
  const add = (
    key: string,
    daysAgo: number,
    announcement: Pick<AnnouncementDto, 'title' | 'body' | 'status'> & Partial<AnnouncementDto>,
  ) => {
    const createdAt = earlier(timeOn(addDays(today(), -daysAgo), '10:40'))
    // The given fields are spread last and so win over the defaults. A published entry takes its
    // creation time as publishedAt; the others keep null there.
    world.announcements.add({
      id: place.id(`announcement/${key}`),
      instituteId: place.instituteId,
      audienceScope: 'all',
      audienceLabel: null,
      classId: null,
      sectionId: null,
      scheduledAt: null,
      publishedAt: announcement.status === 'published' ? createdAt : null,
      createdAt,
      views: 0,
      pinned: false,
      pinUntil: null,
      ...announcement,
    })
  }

  add('library', 1, { title: 'New hours of the library', body: null, status: 'draft' })
  add('workshop', 2, {
    title: 'Workshop on reading aloud',
    body: 'All teachers of Nursery to Class 5 meet in the hall.\nPlease bring a book that your class likes.',
    status: 'scheduled',
    audienceScope: 'teachers',
    audienceLabel: 'Teachers',
    scheduledAt: timeOn(addDays(today(), 7), '08:00'),
  })
  add('open-day', 5, {
    title: 'Open day on the second Saturday',
    body: 'Families are welcome from ten to one. The classes show what they have made this term.',
    status: 'published',
    audienceLabel: 'All',
    views: 684,
    pinned: true,
  })
  // Fails if the section is missing. The label of the next entry is plain text and has to be
  // changed together with this one.
  const { id: sectionId, classId } = sectionNamed(world, place, 'CLASS-10-A')
  add('museum', 9, {
    title: 'Visit to the railway museum',
    body: 'The bus leaves at half past eight. Please bring water and a hat.',
    status: 'published',
    audienceScope: 'classes',
    audienceLabel: 'Classes · Class 10 · Sec A',
    classId,
    sectionId,
    views: 71,
  })
}
