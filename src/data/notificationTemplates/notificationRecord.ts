import type { IsoTime } from '../../core/api/wireTypes.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { currentDate, currentTime } from '../../core/timing/clock.ts'
import type { AppNotification } from '../notifications/notifications.ts'
import {
  type AppNotificationCategory,
  backendCategoryToUiCategory,
  type NotificationPresentation,
  type NotificationPriority,
  presentationFromPriority,
  type TavrinNotificationCategory,
} from '../notifications/notificationWords.ts'
import type { NotificationAudience } from './template.ts'

/** A notification as all apps of the platform know it. */
export interface TavrinNotification {
  id: string
  category: TavrinNotificationCategory
  type: NotificationPresentation['type']
  title: string
  message: string
  /** The module that created the notification. */
  source: string
  audience: NotificationAudience
  priority: NotificationPriority
  timestamp: IsoTime
  href?: string
  metadata?: Readonly<Record<string, unknown>>
  unread: boolean
  starred?: boolean
  templateId?: string
}

type Given = 'category' | 'title' | 'message' | 'source' | 'audience'
export type NewNotification = Pick<TavrinNotification, Given> & Partial<Omit<TavrinNotification, Given>>

/**
 * Creates a notification, with defaults for missing fields. Ignores unknown fields, so that stored objects and those of
 * other apps can be passed, too.
 */
export function createTavrinNotification(given: NewNotification): TavrinNotification {
  const { category, title, message, source, audience, href, metadata, starred, templateId } = given
  const { priority = 'normal', unread = true } = given
  return {
    id: given.id ?? `tvn-${currentTime()}-${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`,
    category,
    type: given.type ?? presentationFromPriority(priority).type,
    title,
    message,
    source,
    audience,
    priority,
    timestamp: given.timestamp ?? currentDate().toISOString(),
    href,
    metadata,
    unread,
    starred,
    templateId,
  }
}

/** The notification as the inbox lists it. Fields in `extra` replace its own. */
export function toAppNotification<Extra extends Partial<AppNotification>>(
  record: TavrinNotification,
  extra?: Extra,
): AppNotification & Extra {
  const { id, title, message, type, category, unread, starred, timestamp, templateId, href } = record
  const item: AppNotification = {
    id,
    title,
    desc: message,
    time: shortMoment(timestamp),
    type,
    category: backendCategoryToUiCategory(category),
    unread,
    priority: presentationFromPriority(record.priority).priority,
    detail: message,
    starred,
    createdAt: timestamp,
    templateId,
    href,
  }
  return Object.assign(item, extra)
}

/** Several platform categories share one inbox category, so converting back yields one of them. */
const PLATFORM_CATEGORIES: Readonly<Record<AppNotificationCategory, TavrinNotificationCategory>> = {
  academic: 'timetable',
  attendance: 'attendance',
  assignments: 'homework',
  exams: 'exams',
  fees: 'fees',
  sports: 'events',
  events: 'events',
  holidays: 'events',
  circulars: 'announcements',
  emergency: 'system',
  messages: 'messages',
  transport: 'transport',
  leave: 'leave',
  system: 'system',
}

function priorityOf({ priority, type }: AppNotification): NotificationPriority {
  if (priority === 'high') return 'important'
  return type === 'positive' ? 'success' : 'normal'
}

type Origin = Pick<TavrinNotification, 'source' | 'audience'> &
  Partial<Pick<TavrinNotification, 'category' | 'href' | 'metadata'>>

/** The reverse of `toAppNotification`, as far as the inbox item still has the data. */
export function fromAppNotification(item: AppNotification, origin: Origin): TavrinNotification {
  const { id, type, title, desc, unread, starred, templateId, createdAt } = item
  return {
    id,
    category: origin.category ?? PLATFORM_CATEGORIES[item.category],
    type,
    title,
    message: desc,
    source: origin.source,
    audience: origin.audience,
    priority: priorityOf(item),
    timestamp: createdAt,
    href: origin.href ?? item.href,
    metadata: origin.metadata,
    unread,
    starred,
    templateId,
  }
}
