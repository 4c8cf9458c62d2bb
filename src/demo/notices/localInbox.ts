import { readJson, readText, writeJson } from '../../core/storage/storage.ts'
import { type AppNotification, formatRelativeTime } from '../../data/notifications/notifications.ts'
import { buildDemoAdminInbox } from './demoAdminInbox.ts'

const KEY = 'tavrin.admin.notification-center.v1'

/** The notices that this device keeps for administrators, apart from those of the service. Newest first. */
export function readAdminNotifications(): AppNotification[] {
  const stored = readJson(KEY)
  if (Array.isArray(stored)) {
    return (stored as AppNotification[]).map((item) => ({ ...item, time: formatRelativeTime(item.createdAt) }))
  }
  const first = buildDemoAdminInbox()
  // Do not overwrite an unreadable value: a newer version may have written it.
  if (readText(KEY) === null) writeJson(KEY, first)
  return first
}

/** Adds a notice at the top and removes an earlier one with the same id. */
export function upsertAdminNotification(notice: AppNotification): void {
  const others = readAdminNotifications().filter(({ id }) => id !== notice.id)
  writeJson(KEY, [notice, ...others])
}
