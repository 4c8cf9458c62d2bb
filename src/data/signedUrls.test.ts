/*
 * Checks how long signed photo links count as usable and how long data that contains them counts
 * as fresh. The expected numbers follow from a margin of five minutes before a link ends and from
 * an upper limit. All times are relative to one fixed moment that is passed in, so the real clock
 * has no influence.
 */
import { expect, test } from 'vitest'
import { isSignedUrlUsable, photoListStaleTime, shouldReplaceSignedUrl, signedUrlStaleTime } from './signedUrls.ts'

const now = Date.parse('2026-06-05T09:00:00Z')
const MINUTE_MS = 60_000
const inMinutes = (minutes: number | null) =>
  minutes === null ? null : new Date(now + minutes * MINUTE_MS).toISOString()

// 6 minutes less the margin leave 1. 60 would leave 55, but the limit is 25, which also applies
// without an end time.
test.each([
  [4, false, 0],
  [6, true, 1],
  [60, true, 25],
  [null, true, 25],
])('a link that ends in %s minutes: usable %s, fresh for %s', (minutes, isUsable, freshFor) => {
  expect(isSignedUrlUsable('link', inMinutes(minutes), now)).toBe(isUsable)
  expect(signedUrlStaleTime(inMinutes(minutes), now)).toBe(freshFor * MINUTE_MS)
})

// The link that ends first decides: 12 less 5 gives 7. Rows without an end time do not shorten the
// limit of 20.
test.each([
  [[30, 12], 7],
  [[null], 20],
  [[], 20],
  [[60, null], 20],
])('a list whose links end in %j minutes is fresh for %d', (ends, freshFor) => {
  const rows = ends.map((minutes) => ({ photoExpiresAt: inMinutes(minutes) }))
  expect(photoListStaleTime(rows, now)).toBe(freshFor * MINUTE_MS)
})

// In the last case the new link still has 2 minutes, which is within the margin, so it counts as
// ended too.
test.each([
  ['a usable link stays', 30, 60, false],
  ['an ended one goes', -5, 60, true],
  ['but not for another ended one', -5, 2, false],
])('%s', (_, cached, next, replaces) => {
  const links = { cachedUrl: 'a', cachedExpiresAt: inMinutes(cached), nextUrl: 'b', nextExpiresAt: inMinutes(next) }
  expect(shouldReplaceSignedUrl({ ...links, now })).toBe(replaces)
})
