import { FileText, Info, type LucideIcon, Sparkles, TriangleAlert } from 'lucide-react'
import type { PagePath } from '../../core/pages/adminPages.ts'
import { ADMIN_NAV_SECTIONS } from '../../core/pages/navigation.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'
import type { AppNotification, NotificationPayload } from './notifications.ts'
import type { AppNotificationCategory, NotificationPresentation } from './notificationWords.ts'
import './notification-look.css'

/** The names of the categories, in the order in which filters offer them. */
export const NOTIFICATION_CATEGORY_LABELS: Readonly<Record<AppNotificationCategory, string>> = {
  academic: 'Academic',
  attendance: 'Attendance',
  assignments: 'Assignments',
  exams: 'Exams',
  fees: 'Fees',
  sports: 'Sports',
  events: 'Events',
  holidays: 'Holidays',
  circulars: 'Circulars',
  emergency: 'Emergency',
  messages: 'Messages',
  transport: 'Transport',
  leave: 'Leave',
  system: 'System',
}

const isAlertPresentationPayload = (payload: NotificationPayload | null | undefined) =>
  payload?.presentation === 'alert'

/** Whether the notification is a school alert, whatever its priority. */
const isAlertNotification = ({ payload, category }: Pick<AppNotification, 'payload' | 'category'>) =>
  isAlertPresentationPayload(payload) || category === 'emergency'

export const isImportantNotification = (item: Pick<AppNotification, 'payload' | 'category' | 'priority'>) =>
  item.priority === 'high' || isAlertNotification(item)

const TYPE_TONES: Record<NotificationPresentation['type'], BadgeTone> = {
  warning: 'warning',
  positive: 'success',
  info: 'info',
}

const notificationTypeTone = (type: NotificationPresentation['type']) => TYPE_TONES[type]

export const notificationTone = (item: AppNotification): BadgeTone =>
  isImportantNotification(item) ? 'danger' : notificationTypeTone(item.type)

/** Categories that use the menu icon of a page. */
const CATEGORY_PAGES: Partial<Record<AppNotificationCategory, PagePath>> = {
  leave: '/leave',
  transport: '/transport',
  fees: '/fees',
  attendance: '/student-attendance',
  messages: '/messages',
  circulars: '/announcements',
  assignments: '/homework',
  events: '/events',
}

const TYPE_ICONS = { warning: TriangleAlert, positive: Sparkles, info: Info }

export function notificationIcon({ type, category }: Pick<AppNotification, 'type' | 'category'>): LucideIcon {
  if (category === 'exams') return FileText
  const page = CATEGORY_PAGES[category]
  const entry = ADMIN_NAV_SECTIONS.flatMap(({ items }) => items).find(({ to }) => to === page)
  return entry?.icon ?? TYPE_ICONS[type]
}

const CATEGORY_CHIPS: Partial<Record<AppNotificationCategory, string>> = {
  leave: 'tv-notice-chip--violet',
  transport: 'tv-notice-chip--sky',
  fees: 'tv-notice-chip--amber',
  circulars: 'tv-notice-chip--indigo',
  messages: 'tv-notice-chip--indigo',
  events: 'tv-notice-chip--purple',
  attendance: 'tv-notice-chip--rose',
  assignments: 'tv-notice-chip--orange',
  exams: 'tv-notice-chip--orange',
}

const TYPE_CHIPS = {
  warning: 'tv-notice-chip--amber',
  positive: 'tv-notice-chip--emerald',
  info: 'tv-notice-chip--sky',
}

/** For the `className` of an `IconChip`. */
export function notificationIconChipClass(item: AppNotification): string {
  if (isImportantNotification(item)) return 'tv-notice-chip tv-notice-chip--alert'
  return `tv-notice-chip ${CATEGORY_CHIPS[item.category] ?? TYPE_CHIPS[item.type]}`
}

export function notificationRowClass(item: AppNotification): string | undefined {
  if (isImportantNotification(item)) return 'tv-notice-row--alert'
  return item.unread ? 'tv-notice-row--unread' : undefined
}
