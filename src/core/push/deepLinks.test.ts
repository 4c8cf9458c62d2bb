/*
 * Checks that `normalizeSafeAppDeepLink` trims and keeps paths with their query and hash, and
 * returns null for other hosts, schemes, backslashes, line breaks, relative paths and non-strings.
 */
import { expect, test } from 'vitest'
import { normalizeSafeAppDeepLink } from './deepLinks.ts'

test.each([
  ['/fees?view=overview#top', '/fees?view=overview#top'],
  [' /students/123 ', '/students/123'],
  ['/', '/'],
  ['//evil.example', null],
  ['  //evil.example', null],
  ['/\\evil.example', null],
  ['/fees\n//evil.example', null],
  ['JavaScript:alert(1)', null],
  ['https://evil.example/fees', null],
  ['fees', null],
  ['', null],
  [undefined, null],
  [7, null],
])('%j leads to %j', (link, path) => {
  expect(normalizeSafeAppDeepLink(link)).toBe(path)
})
