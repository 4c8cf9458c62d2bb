/** Answers that several screens ask for at nearly the same time. They live only as long as the page. */

export const ADMIN_CACHE_TTL_MS = 90_000
const ADMIN_CACHE_SOFT_TTL_MS = 300_000

interface CacheEntry {
  /** Null and undefined count as no value. */
  value: unknown
  /** When the value was stored; 0 without one. */
  at: number
  /** The running load. A load that is no longer named here stores nothing: its answer may predate a write. */
  inflight: Promise<unknown> | null
}

interface CachedFetchOptions {
  /** Up to this age a value is served as it is. */
  ttlMs?: number
  /** Up to this age a value is served while a new one loads. */
  softTtlMs?: number
  /** Load anew, and let every other caller wait for it. */
  force?: boolean
}

const entries = new Map<string, CacheEntry>()

function freshValue(entry: CacheEntry | undefined, maxAge: number): unknown {
  const value = entry?.value ?? null
  return entry && value !== null && Date.now() - entry.at <= maxAge ? value : null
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
  // The caller has its answer; the next one tries again.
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

/** Drops the key and every key that begins with it: "admin:marks" also drops "admin:marks-lookups:…". */
export function invalidateAdminCache(prefix: string) {
  dropWhere((key) => key.startsWith(prefix))
}

/** `isMeant` chooses by the area of each key: without it, all go. */
export function invalidateAdminInstituteCache(instituteId: string, isMeant: (area: string) => boolean = () => true) {
  dropWhere((key) => (key.includes(`:${instituteId}`) || key.endsWith(instituteId)) && isMeant(key.split(':')[1]!))
}

function dropWhere(matches: (key: string) => boolean) {
  for (const key of entries.keys()) if (matches(key)) entries.delete(key)
}

export function adminCacheKey(area: string, instituteId: string, extra = ''): string {
  return extra ? `admin:${area}:${instituteId}:${extra}` : `admin:${area}:${instituteId}`
}
