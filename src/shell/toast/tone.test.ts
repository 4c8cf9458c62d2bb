import { expect, test } from 'vitest'
import { classifyToastTone } from './tone.ts'

test.each([
  ['Student saved', 'success'],
  ['COPIED', 'success'],
  ['Could not save student', 'error'],
  ["Couldn't reach the service", 'error'],
  ['Saved, but 2 rows failed', 'error'],
  ['Record already exists', 'error'],
  ['Unsaved changes', 'info'],
  ['2 errors', 'info'],
  ['Syncing…', 'info'],
])('"%s" is shown as %s', (message, tone) => {
  expect(classifyToastTone(message)).toBe(tone)
})
