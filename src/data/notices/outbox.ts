import { readJson, writeJson } from '../../core/storage.ts'
import type { StoredKey } from '../../core/stored.ts'
import type { AppNotification } from '../notifications.ts'
import type { NotificationAudience } from './template.ts'

const PHASE7_INBOX_KEY = 'tavrin.phase7.notifications.v1'
const PHASE8_INBOX_KEY = 'tavrin.phase8.notifications.v1'
const MAX_ENTRIES = 300

/** What this device has told people, for apps that know a single audience and for those that know several. */
export interface OutboxNotification extends AppNotification {
  audiences: readonly NotificationAudience[]
  audience?: NotificationAudience
  /** The module that made it. */
  module: string
}

function readOutbox(key: StoredKey): OutboxNotification[] {
  const stored = readJson(key)
  return Array.isArray(stored) ? stored.filter(isEntry) : []
}

const isEntry = (value: unknown): value is OutboxNotification =>
  typeof value === 'object' && value !== null && 'id' in value && 'audiences' in value && Array.isArray(value.audiences)

/** The same notice again takes the place of the earlier one, at the head. */
function push(key: StoredKey, notice: OutboxNotification) {
  const others = readOutbox(key).filter(({ id }) => id !== notice.id)
  writeJson(key, [{ ...notice, audience: notice.audiences[0] }, ...others].slice(0, MAX_ENTRIES))
}

/** Exams, marks and timetables. */
export const pushPhase7Inbox = (notice: OutboxNotification) => push(PHASE7_INBOX_KEY, notice)
/** Certificates. */
export const pushPhase8Inbox = (notice: OutboxNotification) => push(PHASE8_INBOX_KEY, notice)

export const listPhase7Inbox = (audience?: NotificationAudience) =>
  readOutbox(PHASE7_INBOX_KEY).filter(({ audiences }) => !audience || audiences.includes(audience))

/** What is for the whole institute is for everybody, and the institute sees all of it. */
export const listPhase8Inbox = (audience: NotificationAudience = 'institute') =>
  readOutbox(PHASE8_INBOX_KEY).filter(
    ({ audiences }) => audience === 'institute' || audiences.includes(audience) || audiences.includes('institute'),
  )

/** An exam or event that no longer takes place needs no reminder. */
export function cancelPhase7Reminders(examOrEventId: string) {
  const kept = readOutbox(PHASE7_INBOX_KEY).filter(
    ({ id }) => !(id.includes('-reminder-') && id.includes(examOrEventId)),
  )
  writeJson(PHASE7_INBOX_KEY, kept)
}
