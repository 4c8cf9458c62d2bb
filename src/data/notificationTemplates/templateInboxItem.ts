import type { PagePath } from '../../core/pages/adminPages.ts'
import { type AppNotification, formatRelativeTime } from '../notifications/notifications.ts'
import type { AppNotificationCategory } from '../notifications/notificationWords.ts'
import type { TemplateId } from './catalogue.ts'
import { renderNotificationTemplate, type TemplateUse } from './registry.ts'
import type { NotificationFeature } from './template.ts'

const NOTIFICATION_FEATURE_CATEGORIES: Readonly<Record<NotificationFeature, AppNotificationCategory>> = {
  admissions: 'circulars',
  attendance: 'attendance',
  fees: 'fees',
  transport: 'transport',
  events: 'events',
  messages: 'messages',
  careers: 'academic',
}

/** The page of this application for each feature. The templates' own links may lead to pages of other apps. */
const NOTIFICATION_FEATURE_ROUTES: Readonly<Record<NotificationFeature, PagePath>> = {
  admissions: '/admissions',
  attendance: '/student-attendance',
  fees: '/fees',
  transport: '/transport',
  events: '/events',
  messages: '/announcements',
  careers: '/careers',
}

type TemplateInboxItem<Id extends TemplateId> = TemplateUse<Id> &
  Pick<AppNotification, 'id' | 'createdAt' | 'unread'> &
  Partial<Pick<AppNotification, 'detail' | 'type' | 'category' | 'priority' | 'href'>>

export function buildTemplateInboxItem<Id extends TemplateId>(given: TemplateInboxItem<Id>): AppNotification {
  const { id, templateId, createdAt, unread, type = 'info', priority = 'normal' } = given
  const { title, body, feature } = renderNotificationTemplate(given)
  return {
    id,
    title,
    desc: body,
    detail: given.detail ?? body,
    time: formatRelativeTime(createdAt),
    type,
    category: given.category ?? NOTIFICATION_FEATURE_CATEGORIES[feature],
    unread,
    priority,
    createdAt,
    templateId,
    href: given.href ?? NOTIFICATION_FEATURE_ROUTES[feature],
  }
}
