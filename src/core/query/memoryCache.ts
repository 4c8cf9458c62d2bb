import { isRecent } from '../timing/recent.ts'

/** Cache for answers that several screens need at about the same time. It lasts as long as the page. */

export const ADMIN_CACHE_TTL_MS = 90_000
const ADMIN_CACHE_SOFT_TTL_MS = 300_000

interface CacheEntry {
  /** Null and undefined count as no value. */
  value: unknown
  /** The time at which the value was stored, or 0 if there is no value. */
  at: number
  /**
   * The running load. If the entry is removed or gets a newer load meanwhile, the answer of this load is not stored,
   * because it may be older than a write.
   */
  inflight: Promise<unknown> | null
}

interface CachedFetchOptions {
  /** Up to this age, a value is returned without loading. */
  ttlMs?: number
  /** Up to this age, a value is returned while a new one loads. */
  softTtlMs?: number
  /** Always load again. Other callers then wait for this load. */
  force?: boolean
}

const entries = new Map<string, CacheEntry>()

function freshValue(entry: CacheEntry | undefined, maxAge: number): unknown {
  const value = entry?.value ?? null
  return entry && value !== null && isRecent(entry.at, maxAge) ? value : null
}

export async function cachedAdminFetch<Value>(
  key: string,
  load: () => Promise<Value>,
  { ttlMs = ADMIN_CACHE_TTL_MS, softTtlMs = ADMIN_CACHE_SOFT_TTL_MS, force = false }: CachedFetchOptions = {},
): Promise<Value> {
  const entry = force ? undefined : entries.get(key)
  const fresh = freshValue(entry, ttlMs)
  if (fresh !== null) return fresh as Value
  if (entry?.inflight) return entry.inflight as Promise<Value>

  const loading = startLoad(key, load, entry)
  const stale = freshValue(entry, softTtlMs)
  if (stale === null) return loading
  // The caller gets the old value, so ignore a failure. The next call tries again.
  loading.catch(() => {})
  return stale as Value
}

async function startLoad<Value>(
  key: string,
  load: () => Promise<Value>,
  previous: CacheEntry | undefined,
): Promise<Value> {
  const inflight = load()
  const entry: CacheEntry = { value: previous?.value, at: previous?.at ?? 0, inflight }
  entries.set(key, entry)
  const isCurrent = () => entries.get(key)?.inflight === inflight
  try {
    const value = await inflight
    if (isCurrent()) entries.set(key, { value, at: Date.now(), inflight: null })
    return value
  } catch (error) {
    if (isCurrent()) entries.set(key, { ...entry, inflight: null })
    throw error
  }
}

export function peekAdminCache<Value>(key: string, maxAge = ADMIN_CACHE_TTL_MS): Value | null {
  return freshValue(entries.get(key), maxAge) as Value | null
}

export function peekAdminCacheSoft<Value>(key: string, maxAge = ADMIN_CACHE_SOFT_TTL_MS): Value | null {
  return peekAdminCache<Value>(key, maxAge)
}

/** Removes the key and all keys that begin with it: "admin:marks" also removes "admin:marks-lookups:…". */
export function invalidateAdminCache(prefix: string) {
  dropWhere((key) => key.startsWith(prefix))
}

/** Removes the institute's entries. `isMeant` selects them by area, by default all. */
export function invalidateAdminInstituteCache(instituteId: string, isMeant: (area: string) => boolean = () => true) {
  dropWhere((key) => (key.includes(`:${instituteId}`) || key.endsWith(instituteId)) && isMeant(key.split(':')[1]!))
}

function dropWhere(matches: (key: string) => boolean) {
  for (const key of entries.keys()) if (matches(key)) entries.delete(key)
}

export function adminCacheKey(area: string, instituteId: string, extra = ''): string {
  return extra ? `admin:${area}:${instituteId}:${extra}` : `admin:${area}:${instituteId}`
}
