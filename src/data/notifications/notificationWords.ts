import type { IsoTime } from '../../core/api/wireTypes.ts'
import { currentTime } from '../../core/timing/clock.ts'
import { DAY_MS } from '../../core/timing/durations.ts'

/** Every category of the platform, with the category under which a person finds it in the inbox. */
const INBOX_CATEGORIES = {
  attendance: 'attendance',
  homework: 'assignments',
  exams: 'exams',
  fees: 'fees',
  events: 'events',
  announcements: 'circulars',
  messages: 'messages',
  transport: 'transport',
  leave: 'leave',
  complaints: 'system',
  system: 'system',
  korvo: 'system',
  admissions: 'academic',
  careers: 'academic',
  certificates: 'academic',
  documents: 'academic',
  timetable: 'academic',
} as const

export type TavrinNotificationCategory = keyof typeof INBOX_CATEGORIES
export type AppNotificationCategory =
  (typeof INBOX_CATEGORIES)[TavrinNotificationCategory] | 'sports' | 'holidays' | 'emergency'

const inboxCategories = new Map<unknown, AppNotificationCategory>(Object.entries(INBOX_CATEGORIES))

export const backendCategoryToUiCategory = (category: unknown): AppNotificationCategory =>
  inboxCategories.get(category) ?? 'circulars'

/** From the least to the most pressing. */
const PRIORITIES = ['success', 'normal', 'important', 'critical'] as const
export type NotificationPriority = (typeof PRIORITIES)[number]

interface StoredPriority {
  stored?: NotificationPriority | null
  /** The deadline that the notification is about: a time, or a date without a time. */
  dueAt?: IsoTime | null
  now?: number
}

/** Returns the stored priority, or a higher one if the deadline is near. "success" and "critical" stay as they are. */
export function effectiveStoredPriority({ stored, dueAt, now = currentTime() }: StoredPriority): NotificationPriority {
  const priority = stored ?? 'normal'
  if (!dueAt || priority === 'success' || priority === 'critical') return priority
  const raised = deadlinePriority(dueAt, now)
  return PRIORITIES.indexOf(raised) > PRIORITIES.indexOf(priority) ? raised : priority
}

function deadlinePriority(dueAt: IsoTime, now: number): NotificationPriority {
  const isDay = /^\d{4}-\d{2}-\d{2}$/.test(dueAt)
  const left = Date.parse(isDay ? `${dueAt}T23:59:59` : dueAt) - now
  if (left > 3 * DAY_MS) return 'normal'
  // An invalid deadline counts as critical too, so that somebody looks at it.
  return left > DAY_MS ? 'important' : 'critical'
}

export interface NotificationPresentation {
  type: 'info' | 'warning' | 'positive'
  priority: 'high' | 'normal' | 'low'
}

export function presentationFromPriority(priority: NotificationPriority): NotificationPresentation {
  if (priority === 'critical') return { type: 'warning', priority: 'high' }
  if (priority === 'important') return { type: 'warning', priority: 'normal' }
  return { type: priority === 'success' ? 'positive' : 'info', priority: 'normal' }
}
