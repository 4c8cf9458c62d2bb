/*
 * Serves the caller's own notifications and lets a notification be sent to an audience or to named
 * people. The content is stored once, while each recipient has a delivery with its own read time
 * and star, so reading or deleting touches only that delivery. Listing joins the two again through
 * `inboxRow`, and sending goes through `notify`.
 */
import type { NotificationInboxRow } from '../../src/data/notifications/notifications.ts'
import type { Api, Call } from '../kit/api.ts'
import { flag, free, id, list, nullable, oneOf, optional, orElse, text } from '../kit/body.ts'
import { newestFirst } from '../kit/lists.ts'
import { forbidden, invalid, notFound } from '../kit/refusal.ts'
import { now } from '../kit/time.ts'
import type { World } from '../world.ts'
import { accountsOf, type Delivery, notify } from './notify.ts'

/**
 * `as const` keeps the literal names in the type, so that `oneOf` can be given exact values rather
 * than plain strings.
 */
const CATEGORIES = [
  'attendance',
  'homework',
  'exams',
  'fees',
  'events',
  'transport',
  'leave',
  'announcements',
  'messages',
  'complaints',
  'admissions',
  'careers',
  'certificates',
  'documents',
  'timetable',
  'system',
  'korvo',
] as const

/**
 * Expects the notification to exist for as long as a delivery points to it. The row carries two
 * creation times: the outer one is the delivery's, the inner one the notification's.
 */
function inboxRow(world: World, { id: deliveryId, readAt, createdAt, notificationId }: Delivery): NotificationInboxRow {
  const {
    title,
    body,
    createdAt: sentAt,
    dueAt,
    priority,
    deepLink,
    templateId,
    category,
    payload,
  } = world.notifications.get(notificationId)!
  const notification = { title, body, createdAt: sentAt, dueAt, priority, deepLink, templateId, category, payload }
  return { id: deliveryId, readAt, createdAt, notification }
}

/** The notification in the URL, which must belong to the caller. Undefined when it was deleted before. */
function ownDelivery({ world, caller, id: idInPath }: Call): Delivery | undefined {
  // Deleted deliveries are searched too, so that ownership can still be checked and a repeated
  // delete by the owner ends quietly instead of as not found.
  const delivery = world.deliveries.get(idInPath()) ?? world.deliveries.deleted(idInPath())
  if (!delivery) throw notFound('This notification')
  if (delivery.userId !== caller.id) throw forbidden('This notification belongs to someone else.')
  return world.deliveries.get(delivery.id)
}

export function inbox(api: Api) {
  api.get('/notifications', (call) => {
    const own = call.world.deliveries.where({ instituteId: call.institute(true), userId: call.caller.id })
    return newestFirst(own, ({ createdAt }) => createdAt).map((delivery) => inboxRow(call.world, delivery))
  })

  api.post('/notifications/mark-all-read', (call) => {
    const instituteId = call.bodyInstitute(true)
    // Only unread deliveries are selected, so earlier read times are preserved.
    for (const delivery of call.world.deliveries.where({ instituteId, userId: call.caller.id, readAt: null }))
      call.world.deliveries.change(delivery.id, { readAt: now() })
  })

  api.post('/notifications', (call) => {
    const instituteId = call.bodyInstitute()
    const { audience, recipientUserIds, ...message } = call.body({
      category: oneOf(...CATEGORIES),
      priority: oneOf('normal', 'important', 'critical', 'success'),
      title: text({ max: 200 }),
      body: text(),
      deepLink: orElse(nullable(text()), null),
      audience: optional(oneOf('everyone', 'students', 'parents', 'teachers')),
      recipientUserIds: optional(list(id)),
      templateId: optional(id),
      payload: optional(free),
      dedupeKey: optional(text()),
    })
    // Refuses both cases, neither given and both given. An empty list counts as given, and then
    // the notification is stored without any delivery.
    if (Boolean(audience) === Boolean(recipientUserIds)) throw invalid('Name either an audience or the recipients.')
    const members = accountsOf(call.world, instituteId, 'everyone')
    // A single outsider refuses the whole request, before anything is stored.
    if (recipientUserIds?.some((recipient) => !members.has(recipient)))
      throw invalid({ recipient_user_ids: 'names somebody who is no member of this institute' })
    // The set drops repeated ids; `notify` itself would create two deliveries for an id listed
    // twice.
    const recipients = audience ? accountsOf(call.world, instituteId, audience) : new Set(recipientUserIds)
    // With a dedupe key that is already known, these are the deliveries of the first sending,
    // whatever recipients are named now.
    return notify(call.world, { instituteId, ...message }, recipients).map(({ id: deliveryId, userId }) => ({
      id: deliveryId,
      userId,
    }))
  })

  api.patch('/notifications/:id', (call) => {
    const delivery = ownDelivery(call)
    // Unlike deleting, changing a deleted notification is an error.
    if (!delivery) throw notFound('This notification')
    const { read, starred = delivery.starred } = call.change({ read: flag, starred: flag })
    // Leaving out `read` keeps the time, false clears it, and true sets it only if it is empty.
    // Read at 10:00 and marked again at 11:00, it stays 10:00.
    const readAt = read === undefined ? delivery.readAt : read ? (delivery.readAt ?? now()) : null
    call.world.deliveries.change(delivery.id, { readAt, starred })
  })

  api.delete('/notifications/:id', (call) => {
    const delivery = ownDelivery(call)
    if (delivery) call.world.deliveries.delete(delivery.id)
  })
}
