/*
 * Manages announcements from draft or scheduled through published to archived, and notifies their
 * audience on publication. Both the direct routes and the schedule publish through `publish`,
 * which sends the notifications and then saves the new status. The list route and the routes that
 * go through `current` first run `catchUp`, so they work on a status and pin that match the
 * present time.
 */
import type { AnnouncementDto } from '../../src/data/notifications/announcements.ts'
import { recycle } from '../administration/recycleBin.ts'
import type { Api, Call } from '../kit/api.ts'
import { flag, idOf, moment, nullable, oneOf, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst, sortedBy } from '../kit/lists.ts'
import { conflict } from '../kit/refusal.ts'
import { now } from '../kit/time.ts'
import type { World } from '../world.ts'
import { audienceOf, notify } from './notify.ts'

const fields = {
  title: text({ max: 200 }),
  body: nullable(text({ min: 0 })),
  audienceScope: oneOf('all', 'students', 'parents', 'teachers', 'classes'),
  audienceLabel: nullable(text({ min: 0, max: 200 })),
  classId: nullable(idOf('classes')),
  sectionId: nullable(idOf('sections')),
  scheduledAt: nullable(moment),
  pinned: orElse(flag, false),
  pinUntil: orElse(nullable(moment), null),
}

/**
 * The dedupe key is built from the announcement's id, so publishing the same one again delivers
 * nothing new. The final `save` also serves a record that was never stored before, as with
 * `publishNow`.
 */
function publish(world: World, announcement: AnnouncementDto, publishedAt = now()): AnnouncementDto {
  const { id, instituteId, title, body } = announcement
  notify(
    world,
    {
      instituteId,
      title,
      body: body ?? '',
      category: 'announcements',
      priority: 'normal',
      deepLink: '/announcements',
      dedupeKey: `announcement/${id}`,
    },
    audienceOf(world, announcement),
  )
  return world.announcements.save({ ...announcement, status: 'published', publishedAt })
}

/**
 * Publishes scheduled announcements and removes expired pins. Called whenever announcements are requested, so no timer
 * is needed.
 */
function catchUp(world: World, instituteId: string) {
  // One time is taken for the whole pass, so all announcements are judged against the same moment.
  const time = now()
  for (const announcement of world.announcements.where({ instituteId })) {
    const { id, status, scheduledAt, pinUntil } = announcement
    // A scheduled status goes with a set `scheduledAt`, because creating and changing derive one
    // from the other. The planned time becomes `publishedAt`: an announcement planned for 08:00
    // and first requested at 09:30 is shown as published at 08:00.
    if (status === 'scheduled' && scheduledAt! <= time) publish(world, announcement, scheduledAt!)
    // This must follow `publish`, which saves a copy of the record as read before the loop step
    // and could otherwise bring the expired pin back.
    if (pinUntil && pinUntil <= time) world.announcements.change(id, { pinned: false, pinUntil: null })
  }
}

/**
 * The record is read again after `catchUp`, since that may just have published or unpinned it.
 * Callers decide by the status, so the first reading would not do.
 */
function current(call: Call): AnnouncementDto {
  const { id, instituteId } = call.record(call.world.announcements)
  catchUp(call.world, instituteId)
  return call.world.announcements.get(id)!
}

export function announcements(api: Api) {
  api.get('/announcements', (call) => {
    // Must run before the records are selected, because `status` and `pinned` are among the names
    // passed to that selection.
    catchUp(call.world, call.institute())
    const found = call.records(call.world.announcements, 'status', 'audienceScope', 'pinned')
    // Pinned announcements come first. Within both groups the order by creation time holds as long
    // as `sortedBy` leaves entries with equal keys in place.
    return sortedBy(
      newestFirst(found, ({ createdAt }) => createdAt),
      (announcement) => [announcement.pinned ? 0 : 1],
    )
  })

  api.post('/announcements', (call) => {
    const instituteId = call.bodyInstitute()
    // `publishNow` is split off because it steers this request and is not part of the record.
    const { publishNow, ...content } = call.body({ ...fields, publishNow: flag }, instituteId)
    const status = content.scheduledAt ? 'scheduled' : 'draft'
    const record = {
      id: newId(),
      instituteId,
      ...content,
      status,
      publishedAt: null,
      createdAt: now(),
      views: 0,
    } as const
    // `publishNow` wins over a schedule: with both given, `publish` replaces the status
    // `scheduled` and the announcement goes out at once.
    return publishNow ? publish(call.world, record) : call.world.announcements.save(record)
  })

  api.patch('/announcements/:id', (call) => {
    const announcement = current(call)
    const change = call.change(fields, announcement.instituteId)
    const { status } = announcement
    const isWaiting = status === 'draft' || status === 'scheduled'
    // An undefined `scheduledAt` leaves the status alone, null turns a waiting announcement into a
    // draft, and a time makes it scheduled. Once published or archived, its status is not touched
    // by a new time. Unpinning comes last, so it clears `pinUntil` even if the same request sets
    // one.
    return call.world.announcements.change(announcement.id, {
      ...change,
      ...(change.scheduledAt !== undefined && isWaiting && { status: change.scheduledAt ? 'scheduled' : 'draft' }),
      ...(change.pinned === false && { pinUntil: null }),
    })
  })

  api.post('/announcements/:id/publish', (call) => {
    const announcement = current(call)
    if (announcement.status === 'archived') throw conflict('This announcement is archived.')
    // A published announcement is returned as it is, which keeps its first `publishedAt`.
    return announcement.status === 'published' ? announcement : publish(call.world, announcement)
  })

  // Because `current` catches up first, a scheduled announcement that is already due is published
  // and its audience notified before it is archived.
  api.post('/announcements/:id/archive', (call) =>
    call.world.announcements.change(current(call).id, { status: 'archived', pinned: false, pinUntil: null }),
  )

  api.delete('/announcements/:id', (call) => {
    const announcement = call.recordToDelete(call.world.announcements)
    if (!announcement) return
    const { instituteId, title, audienceLabel } = announcement
    const subtitle = audienceLabel ?? undefined
    recycle(call, { instituteId, module: 'Announcements', title, subtitle }, { announcements: [announcement] })
  })
}
