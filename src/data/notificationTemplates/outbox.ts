import { readJson, writeJson } from '../../core/storage/storage.ts'
import type { StoredKey } from '../../core/storage/stored.ts'
import type { AppNotification } from '../notifications/notifications.ts'
import type { NotificationAudience } from './template.ts'

const PHASE7_INBOX_KEY = 'tavrin.phase7.notifications.v1'
const PHASE8_INBOX_KEY = 'tavrin.phase8.notifications.v1'
const MAX_ENTRIES = 300

/** A notice stored on this device. Some apps read the single `audience`, others read `audiences`. */
export interface OutboxNotification extends AppNotification {
  audiences: readonly NotificationAudience[]
  audience?: NotificationAudience
  /** The module that created the notice. */
  module: string
}

function readOutbox(key: StoredKey): OutboxNotification[] {
  const stored = readJson(key)
  return Array.isArray(stored) ? stored.filter(isEntry) : []
}

const isEntry = (value: unknown): value is OutboxNotification =>
  typeof value === 'object' && value !== null && 'id' in value && 'audiences' in value && Array.isArray(value.audiences)

/** Adds a notice at the top, replacing an earlier one with the same id. */
function push(key: StoredKey, notice: OutboxNotification) {
  const others = readOutbox(key).filter(({ id }) => id !== notice.id)
  writeJson(key, [{ ...notice, audience: notice.audiences[0] }, ...others].slice(0, MAX_ENTRIES))
}

/** Stores a notice about exams, marks or timetables. */
export const pushPhase7Inbox = (notice: OutboxNotification) => push(PHASE7_INBOX_KEY, notice)
/** Stores a notice about certificates. */
export const pushPhase8Inbox = (notice: OutboxNotification) => push(PHASE8_INBOX_KEY, notice)

export const listPhase7Inbox = (audience?: NotificationAudience) =>
  readOutbox(PHASE7_INBOX_KEY).filter(({ audiences }) => !audience || audiences.includes(audience))

/** Every audience also sees notices for "institute", and "institute" sees all notices. */
export const listPhase8Inbox = (audience: NotificationAudience = 'institute') =>
  readOutbox(PHASE8_INBOX_KEY).filter(
    ({ audiences }) => audience === 'institute' || audiences.includes(audience) || audiences.includes('institute'),
  )

/** Removes the reminders of a cancelled exam or event. */
export function cancelPhase7Reminders(examOrEventId: string) {
  const kept = readOutbox(PHASE7_INBOX_KEY).filter(
    ({ id }) => !(id.includes('-reminder-') && id.includes(examOrEventId)),
  )
  writeJson(PHASE7_INBOX_KEY, kept)
}
