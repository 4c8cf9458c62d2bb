import { readRecord, removeKey, storedKeys, writeJson, writeText } from '../storage/storage.ts'
import type { OfflineQueueItem } from './items.ts'
import { inCurrentFormat, isSendable } from './storedFormat.ts'

/**
 * Each write has its own storage key. With one shared list, a tab that has not yet seen the latest writes of other tabs
 * would overwrite them.
 */
const WRITE_KEY_PREFIX = 'tavrin.offline-write.v1.'
/** The single list in which earlier versions stored all writes. */
const LIST_KEY = 'tavrin.offline-sync-queue.v1'
const SYNC_META_KEY = 'tavrin.offline-sync-meta.v1'

/** Browsers allow a site 5 million characters. The rest stays free, for example to save a renewed session. */
const QUEUE_MAX_CHARACTERS = 4_000_000

export interface OfflineSyncMeta {
  lastSyncedAt: string | null
  autoSync: boolean
  lastFlushOk: boolean
}

const writeKey = (id: string) => `${WRITE_KEY_PREFIX}${id}` as const
const isWriteKey = (key: string): key is ReturnType<typeof writeKey> => key.startsWith(WRITE_KEY_PREFIX)
export const isQueueKey = (key: string) => isWriteKey(key) || key === SYNC_META_KEY

// Cache of the parsed queue: parsing 500 entries is slow, and a flush reads the queue a dozen times for each write.
let known: readonly OfflineQueueItem[] | null = null
globalThis.window?.addEventListener('storage', () => {
  known = null
})

/** The waiting writes, newest first, without those of another version, which this one could misread. */
export const readQueue = () => readWholeQueue().filter(isSendable)

/** All waiting writes, to show them to the user. */
export function readWholeQueue(): readonly OfflineQueueItem[] {
  known ??= storedKeys()
    .filter(isWriteKey)
    .flatMap((key) => normalizeItem(readRecord(key)) ?? [])
    .sort(newestFirst)
  return known
}

const newestFirst = (a: OfflineQueueItem, b: OfflineQueueItem) => (a.createdAt < b.createdAt ? 1 : -1)

function normalizeItem(stored: unknown): OfflineQueueItem | null {
  if (typeof stored !== 'object' || stored === null) return null
  const { id, status, attempts, lastError, createdAt } = stored as Partial<OfflineQueueItem>
  if (typeof id !== 'string') return null
  return inCurrentFormat({
    ...(stored as OfflineQueueItem),
    createdAt: typeof createdAt === 'string' ? createdAt : '',
    status: status ?? (lastError ? 'failed' : 'pending'),
    attempts: typeof attempts === 'number' ? attempts : 0,
  })
}

/** Adds the item to the queue. Returns false if there is no room for it. */
export const addItem = (item: OfflineQueueItem) =>
  JSON.stringify([item, ...readWholeQueue()]).length <= QUEUE_MAX_CHARACTERS && saveItem(item)

export function saveItem(item: OfflineQueueItem): boolean {
  const others = readWholeQueue().filter(({ id }) => id !== item.id)
  if (!writeJson(writeKey(item.id), item)) return false
  known = [item, ...others].sort(newestFirst)
  return true
}

export function removeItem(id: string): void {
  removeKey(writeKey(id))
  known = readWholeQueue().filter((item) => item.id !== id)
}

/** Changes the stored item. Returns false when it is gone or there is no room for the change. */
export function changeItem(id: string, change: Partial<OfflineQueueItem>): boolean {
  const item = readQueue().find((stored) => stored.id === id)
  return item !== undefined && saveItem({ ...item, ...change })
}

/** Moves the writes from the list of an earlier version into their own keys, in the same order. */
export function adoptEarlierQueue(): void {
  const { items } = readRecord(LIST_KEY)
  let previous = 0
  const oldestFirst = (Array.isArray(items) ? items.toReversed() : []).flatMap((stored) => {
    const item = normalizeItem(stored)
    if (!item) return []
    previous = Math.max(Date.parse(item.createdAt) || 0, previous + 1)
    return { ...item, createdAt: new Date(previous).toISOString() }
  })
  // When storage is full, shortening the old list after each round makes room for the next items.
  for (let left = oldestFirst; ; ) {
    const rest = left.filter((item) => !saveItem(item))
    if (rest.length === 0) return removeKey(LIST_KEY)
    if (rest.length === left.length || !writeText(LIST_KEY, JSON.stringify({ items: rest.toReversed() }))) return
    left = rest
  }
}

export function readOfflineSyncMeta(): OfflineSyncMeta {
  return { lastSyncedAt: null, autoSync: true, lastFlushOk: true, ...readRecord(SYNC_META_KEY) }
}

export const saveOfflineSyncMeta = (meta: OfflineSyncMeta) => writeJson(SYNC_META_KEY, meta)
