/*
 * Decodes the URL to check the cut to three characters, the escaping and the fallback letters.
 */
import { expect, test } from 'vitest'
import { monogramDataUrl } from './monogram.ts'

test.each([
  ['Neemgrove', '>NEE</text>'],
  ['a&🌳<b>', '>A&amp;🌳</text>'],
  [' ', '>TV</text>'],
])('the tile of "%s"', (text, letters) => {
  expect(decodeURIComponent(monogramDataUrl(text, 0))).toContain(letters)
})
