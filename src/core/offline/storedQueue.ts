import { readRecord, readText, writeJson, writeText } from '../storage.ts'
import type { OfflineQueueItem } from './items.ts'

export const QUEUE_KEY = 'tavrin.offline-sync-queue.v1'
export const SYNC_META_KEY = 'tavrin.offline-sync-meta.v1'

/** Browsers give a site 5 million characters. Without the rest, a renewed session could not be saved. */
const QUEUE_MAX_CHARACTERS = 4_000_000

export interface OfflineSyncMeta {
  lastSyncedAt: string | null
  autoSync: boolean
  lastFlushOk: boolean
}

// A flush reads and writes the list twice for every write in it. So the list is parsed only when its text has changed,
// and of the 500 items only the changed one is turned into text again.
let known: { text: string | null; items: readonly OfflineQueueItem[] } = { text: null, items: [] }
const itemTexts = new WeakMap<OfflineQueueItem, string>()

/** All waiting writes, newest first. */
export function readQueue(): readonly OfflineQueueItem[] {
  const text = readText(QUEUE_KEY)
  if (text !== known.text) known = { text, items: parseItems() }
  return known.items
}

function parseItems(): OfflineQueueItem[] {
  const { items } = readRecord(QUEUE_KEY)
  return Array.isArray(items) ? items.filter(isItem).map(normalizeItem) : []
}

const isItem = (value: unknown): value is OfflineQueueItem =>
  typeof value === 'object' && value !== null && 'id' in value && typeof value.id === 'string'

function normalizeItem(item: OfflineQueueItem): OfflineQueueItem {
  const { status, attempts } = item as Partial<OfflineQueueItem>
  return {
    ...item,
    status: status ?? (item.lastError ? 'failed' : 'pending'),
    attempts: typeof attempts === 'number' ? attempts : 0,
  }
}

/** What this page has put into the list, to notice when another tab saves an older list over it. */
export const addedHere = new Map<string, OfflineQueueItem>()

/** Answers whether there was room for the item. */
export function addItem(item: OfflineQueueItem): boolean {
  const items = [item, ...readQueue()]
  if (queueText(items).length > QUEUE_MAX_CHARACTERS || !saveQueue(items)) return false
  addedHere.set(item.id, item)
  return true
}

export function removeItem(id: string): void {
  addedHere.delete(id)
  saveQueue(readQueue().filter((item) => item.id !== id))
}

const queueText = (items: readonly OfflineQueueItem[]) => `{"items":[${items.map(itemText).join()}]}`

/** Answers whether the list was saved; a full storage keeps the old one. */
export function saveQueue(items: readonly OfflineQueueItem[]): boolean {
  const text = queueText(items)
  if (!writeText(QUEUE_KEY, text)) return false
  known = { text, items }
  return true
}

function itemText(item: OfflineQueueItem): string {
  const text = itemTexts.get(item) ?? JSON.stringify(item)
  itemTexts.set(item, text)
  return text
}

/** Changes one item in the list as it stands now. Answers whether there was room for the change. */
export function changeItem(id: string, change: Partial<OfflineQueueItem>): boolean {
  return saveQueue(readQueue().map((item) => (item.id === id ? { ...item, ...change } : item)))
}

export function readOfflineSyncMeta(): OfflineSyncMeta {
  return { lastSyncedAt: null, autoSync: true, lastFlushOk: true, ...readRecord(SYNC_META_KEY) }
}

export const saveOfflineSyncMeta = (meta: OfflineSyncMeta) => writeJson(SYNC_META_KEY, meta)
