import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { sentenceCase } from '../../core/format/words.ts'
import { normalizeSafeAppDeepLink } from '../../core/push/deepLinks.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { currentTime } from '../../core/timing/clock.ts'
import { MINUTE_MS } from '../../core/timing/durations.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import { ageLabel } from '../people/ageLabel.ts'
import {
  type AppNotificationCategory,
  backendCategoryToUiCategory,
  effectiveStoredPriority,
  type NotificationPresentation,
  type NotificationPriority,
  presentationFromPriority,
  type TavrinNotificationCategory,
} from './notificationWords.ts'

export interface NotificationPayload {
  presentation?: 'alert'
  alertSeverity?: 'mandatory' | 'emergency'
  schoolAlertId?: Uuid
  [key: string]: unknown
}

export interface NotificationInboxRow {
  /** Id of the delivery to this user, not of the notification. */
  id: Uuid
  /** Null: unread. */
  readAt: IsoTime | null
  createdAt: IsoTime
  notification: {
    title?: string
    body?: string
    createdAt?: IsoTime
    /** The deadline that the notification is about: a time, or a date without a time. */
    dueAt: IsoTime | null
    priority?: NotificationPriority
    /** The page that the notification opens. Links that are not paths of this application are ignored. */
    deepLink: string | null
    templateId: string | null
    category: TavrinNotificationCategory
    payload: NotificationPayload | null
  }
}

/** A notification as lists and the bell show it. */
export interface AppNotification extends NotificationPresentation {
  id: string
  title: string
  desc: string
  detail: string
  /** The age of the notification in words. */
  time: string
  createdAt: IsoTime
  category: AppNotificationCategory
  unread: boolean
  starred?: boolean
  href?: string
  templateId?: string
  payload?: NotificationPayload
}

async function fetchNotificationInbox({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<NotificationInboxRow[]>(withQuery('/api/v1/notifications', { institute_id }))
}

function mapNotificationInbox(response: NotificationInboxRow[]) {
  return requireList(response, 'Notification inbox').map(notificationInboxRowToItem)
}

function notificationInboxRowToItem({ id, readAt, createdAt, ...delivery }: NotificationInboxRow) {
  const notification: Partial<NotificationInboxRow['notification']> = delivery.notification ?? {}
  const body = notification.body?.trim() ?? ''
  const sentAt = notification.createdAt ?? createdAt
  const priority = effectiveStoredPriority({ stored: notification.priority, dueAt: notification.dueAt })
  return {
    id,
    title: notification.title?.trim() || 'Notification',
    desc: body,
    detail: body,
    time: formatRelativeTime(sentAt),
    createdAt: sentAt,
    ...presentationFromPriority(priority),
    category: backendCategoryToUiCategory(notification.category),
    unread: !readAt,
    href: normalizeSafeAppDeepLink(notification.deepLink) ?? undefined,
    templateId: notification.templateId?.trim() || undefined,
    payload: notification.payload ?? undefined,
  } satisfies AppNotification
}

/** "Just now", "5m ago", "Yesterday", and the date after a week. */
export function formatRelativeTime(time: IsoTime, now = currentTime()) {
  const age = now - Date.parse(time)
  if (Number.isNaN(age)) return time
  return age < 2 * MINUTE_MS ? 'Just now' : sentenceCase(ageLabel(time, now))
}

export async function loadNotificationInbox(instituteId: string | null): Promise<AdminListResult<AppNotification>> {
  return loadMappedList(
    instituteId,
    (id) => fetchNotificationInbox({ instituteId: id }),
    mapNotificationInbox,
    'Failed to load notifications',
  )
}

export const notificationsQuery = instituteQuery(adminQueryKeys.notifications, loadNotificationInbox, {
  refetchInterval: BUSY_FRESH_MS,
  refetchOnWindowFocus: true,
})

export const useNotificationsListQuery = adminQueryHook(notificationsQuery)
