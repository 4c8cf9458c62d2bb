import type { IsoTime } from '../../core/api/wireTypes.ts'
import { readRecord, writeJson } from '../../core/storage/storage.ts'
import { currentTime } from '../../core/timing/clock.ts'
import { DAY_MS } from '../../core/timing/durations.ts'
import type { AppNotification } from '../notifications/notifications.ts'

const NOTIFICATION_STATE_KEY = 'tavrin.notification-lifecycle.v1'

const NOTIFICATION_RETENTION_DAYS = 90
const NOTIFICATION_RECYCLE_BIN_DAYS = 15

/** How long notifications are kept, as shown in the settings. */
export const notificationRetentionSummary = () => ({
  activeRetentionDays: NOTIFICATION_RETENTION_DAYS,
  recycleBinDays: NOTIFICATION_RECYCLE_BIN_DAYS,
  starredNeverAutoDelete: true,
})

interface RecycledNotification extends Pick<AppNotification, 'id' | 'title' | 'desc' | 'createdAt'> {
  deletedAt: IsoTime
  starred: boolean
}

interface NotificationLifecycleState {
  starredIds: string[]
  /** Newest first. */
  recycled: RecycledNotification[]
}

function readState(): NotificationLifecycleState {
  const { starredIds, recycled } = readRecord(NOTIFICATION_STATE_KEY)
  return {
    starredIds: Array.isArray(starredIds) ? (starredIds as string[]) : [],
    recycled: Array.isArray(recycled) ? (recycled as RecycledNotification[]) : [],
  }
}

const changeState = (changes: Partial<NotificationLifecycleState>) =>
  writeJson(NOTIFICATION_STATE_KEY, { ...readState(), ...changes })

/** False for an invalid time. */
const isOlderThan = (days: number, time: IsoTime, now: number) => now - Date.parse(time) >= days * DAY_MS

export const isNotificationStarred = (id: string) => readState().starredIds.includes(id)

export function setNotificationStarred(id: string, starred: boolean) {
  const others = readState().starredIds.filter((each) => each !== id)
  changeState({ starredIds: starred ? [...others, id] : others })
}

function applyStarredFlags(items: readonly AppNotification[]): AppNotification[] {
  const starredIds = new Set(readState().starredIds)
  return items.map((item) => ({ ...item, starred: item.starred === true || starredIds.has(item.id) }))
}

const purgeNotificationRecycleBin = (entries: readonly RecycledNotification[], now = currentTime()) =>
  entries.filter(({ deletedAt }) => !isOlderThan(NOTIFICATION_RECYCLE_BIN_DAYS, deletedAt, now))

/**
 * Adds notifications to the recycle bin. Replaces earlier entries of the same notifications, so that the bin holds each
 * only once.
 */
function recycle(items: readonly AppNotification[], now: number) {
  const deletedAt = new Date(now).toISOString()
  const thrown = items.map(({ id, title, desc, createdAt, starred = false }) => ({
    id,
    title,
    desc,
    createdAt,
    deletedAt,
    starred,
  }))
  const ids = new Set(items.map(({ id }) => id))
  const earlier = readState().recycled.filter(({ id }) => !ids.has(id))
  changeState({ recycled: purgeNotificationRecycleBin([...thrown, ...earlier], now) })
}

/** Moves old items to the bin, unless they are starred, and returns the others. */
export function applyNotificationRetention(items: readonly AppNotification[], now = currentTime()): AppNotification[] {
  const flagged = applyStarredFlags(items)
  const isOld = ({ starred, createdAt }: AppNotification) =>
    !starred && isOlderThan(NOTIFICATION_RETENTION_DAYS, createdAt, now)
  recycle(flagged.filter(isOld), now)
  return flagged.filter((item) => !isOld(item))
}

export function softDeleteNotification(item: AppNotification) {
  recycle(applyStarredFlags([item]), currentTime())
  setNotificationStarred(item.id, false)
}

export function loadNotificationRecycleBin(): RecycledNotification[] {
  const { recycled } = readState()
  const kept = purgeNotificationRecycleBin(recycled)
  if (kept.length < recycled.length) changeState({ recycled: kept })
  return kept
}

/** Removes the entry from the bin and returns it, or null if it is not there. */
export function restoreNotificationFromBin(id: string): RecycledNotification | null {
  const { recycled } = readState()
  const entry = recycled.find((each) => each.id === id)
  if (!entry) return null
  changeState({ recycled: recycled.filter((each) => each.id !== id) })
  return entry
}
