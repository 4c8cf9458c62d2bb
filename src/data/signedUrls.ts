import type { IsoTime } from '../core/api/wireTypes.ts'
import { currentTime } from '../core/timing/clock.ts'

/** Subtracted from every expiry time, so that no picture is loaded with a link that has just expired. */
const SIGNED_URL_SAFETY_MARGIN_MS = 300_000
const PHOTO_STALE_CAP_MS = 1_500_000
const PHOTO_LIST_STALE_CAP_MS = 1_200_000

type MaybeTime = IsoTime | null | undefined

interface SignedUrl {
  photoSignedUrl?: string | null
  photoExpiresAt?: MaybeTime
}

/** Until when the link is used, or null if its expiry time is unknown. */
function usableUntil(expiresAt: MaybeTime): number | null {
  const time = Date.parse(expiresAt ?? '')
  return Number.isNaN(time) ? null : time - SIGNED_URL_SAFETY_MARGIN_MS
}

export function isSignedUrlUsable(url: string | null | undefined, expiresAt: MaybeTime, now = currentTime()): boolean {
  return Boolean(url?.trim()) && (usableUntil(expiresAt) ?? Number.POSITIVE_INFINITY) > now
}

/** For how long a link stays fresh, counted from `now`: the moment it was fetched. */
export function signedUrlStaleTime(expiresAt: MaybeTime, now = currentTime(), cap = PHOTO_STALE_CAP_MS): number {
  const end = usableUntil(expiresAt)
  return end === null ? cap : Math.min(Math.max(end - now, 0), cap)
}

/** For how long a list of photos stays fresh: until the first of its links expires, but no longer than `cap`. */
export function photoListStaleTime(
  rows: readonly SignedUrl[],
  now = currentTime(),
  cap = PHOTO_LIST_STALE_CAP_MS,
): number {
  const ending = rows.filter(({ photoExpiresAt }) => photoExpiresAt)
  return Math.min(cap, ...ending.map(({ photoExpiresAt }) => signedUrlStaleTime(photoExpiresAt, now, cap)))
}

interface SignedUrlReplacement {
  cachedUrl?: string | null
  cachedExpiresAt?: MaybeTime
  nextUrl?: string | null
  nextExpiresAt?: MaybeTime
  now?: number
}

/**
 * Whether the next link should replace the cached one. Keeps the cached link as long as it works, because a new link
 * would load the same picture again.
 */
export function shouldReplaceSignedUrl(links: SignedUrlReplacement): boolean {
  const { cachedUrl, cachedExpiresAt, nextUrl, nextExpiresAt, now } = links
  return !isSignedUrlUsable(cachedUrl, cachedExpiresAt, now) && isSignedUrlUsable(nextUrl, nextExpiresAt, now)
}
