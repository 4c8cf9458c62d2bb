import type { QueryClient } from '@tanstack/react-query'
import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { isUuid, requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { currentDate } from '../../core/timing/clock.ts'
import type { AdminListResult } from '../loading.ts'
import type { AppNotification, NotificationPayload } from './notifications.ts'
import type { NotificationPriority, TavrinNotificationCategory } from './notificationWords.ts'

const itemPath = (itemId: Uuid) => `/api/v1/notifications/${requireUuid(itemId, 'item_id')}`

export async function updateNotificationFlags(
  itemId: Uuid,
  { read, starred }: { read?: boolean; starred?: boolean },
  client = getAdminApiClient(),
): Promise<void> {
  const expectedFields = read === undefined ? undefined : { readAt: read ? currentDate().toISOString() : null }
  await client.patch(itemPath(itemId), changedFields({ read, starred }), { expectedFields: expectedFields })
}

export async function deleteNotification(itemId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(itemPath(itemId))
}

export async function markAllNotificationsRead(instituteId: Uuid, client = getAdminApiClient()): Promise<void> {
  const body = toWire({ instituteId: requireUuid(instituteId, 'institute_id') })
  const expectedFields = { readAt: currentDate().toISOString() }
  await client.post('/api/v1/notifications/mark-all-read', body, { expectedFields: expectedFields })
}

export interface SendNotificationRequest {
  instituteId: Uuid
  category: TavrinNotificationCategory
  priority: NotificationPriority
  title: string
  body: string
  deepLink: string | null
  /** Pass either `audience` or `recipientUserIds`. */
  audience?: 'everyone' | 'students' | 'parents' | 'teachers'
  recipientUserIds?: readonly Uuid[]
  templateId?: Uuid
  payload?: NotificationPayload
  /** A repeated request with the same key sends no second notification. */
  dedupeKey?: string
}

/** Returns one entry for each recipient. */
export async function sendNotification(request: SendNotificationRequest, client = getAdminApiClient()) {
  const { audience, recipientUserIds = [], templateId, dedupeKey } = request
  const instituteId = requireUuid(request.instituteId, 'institute_id')
  if (Boolean(audience) === recipientUserIds.length > 0) {
    throw new Error('Provide either recipient_user_ids or audience (not both, not neither)')
  }
  if (!recipientUserIds.every(isUuid)) throw new Error('recipient_user_ids must be valid UUIDs')
  const notice = toWire({
    ...request,
    instituteId,
    templateId: templateId && requireUuid(templateId, 'template_id'),
    title: request.title.trim(),
    body: request.body.trim(),
    recipientUserIds: audience ? undefined : recipientUserIds,
  })
  // The service recognises a repeated notification by its key.
  const record = dedupeKey && `notification ${dedupeKey}`
  return client.post<unknown[]>('/api/v1/notifications', notice, { record })
}

/**
 * Updates the bell and the inbox before the service has answered. If the write fails, the caller has to read them
 * again.
 */
async function markReadInCache(cache: QueryClient, instituteId: Uuid, isMeant: (item: AppNotification) => boolean) {
  const queryKey = adminQueryKeys.notifications(instituteId)
  if (!cache.getQueryData(queryKey)) return
  // The response of a running request would overwrite the change.
  await cache.cancelQueries({ queryKey })
  cache.setQueryData<AdminListResult<AppNotification>>(
    queryKey,
    (list) => list && { ...list, items: list.items.map((item) => (isMeant(item) ? { ...item, unread: false } : item)) },
  )
}

export const markNotificationReadInCache = (cache: QueryClient, instituteId: Uuid, itemId: Uuid) =>
  markReadInCache(cache, instituteId, ({ id }) => id === itemId)

export const markAllNotificationsReadInCache = (cache: QueryClient, instituteId: Uuid) =>
  markReadInCache(cache, instituteId, () => true)
