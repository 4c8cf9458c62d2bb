import { searchFor } from '../../core/format/searchText.ts'
import { currentTime } from '../../core/timing/clock.ts'
import { DAY_MS } from '../../core/timing/durations.ts'
import { NOTIFICATION_CATEGORY_LABELS } from '../../data/notifications/notificationLook.ts'
import type { AppNotification } from '../../data/notifications/notifications.ts'

export type InboxFilters = Record<'q' | 'date' | 'category', string>

const DAYS: Record<string, number> = { today: 1, '7d': 7, '30d': 30 }

export const INBOX_DATE_OPTIONS = [
  { value: 'all', label: 'Any date' },
  { value: 'today', label: 'Today' },
  { value: '7d', label: '7 days' },
  { value: '30d', label: '30 days' },
]

export const INBOX_CATEGORY_OPTIONS = [
  { value: 'all', label: 'All categories' },
  ...Object.entries(NOTIFICATION_CATEGORY_LABELS).map(([value, label]) => ({ value, label })),
]

export function filterAdminNotifications(
  items: AppNotification[],
  { q, date, category }: InboxFilters,
  now = currentTime(),
): AppNotification[] {
  const isFound = searchFor(q)
  const days = DAYS[date]
  return items.filter(
    (item) =>
      (category === 'all' || item.category === category) &&
      // A notification without a valid time matches no date filter.
      (days === undefined || now - Date.parse(item.createdAt) < days * DAY_MS) &&
      isFound([item.title, item.desc, item.detail, item.templateId]),
  )
}
