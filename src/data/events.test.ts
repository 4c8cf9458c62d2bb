import { expect, test } from 'vitest'
import { formatEventDateLabel } from './events.ts'

// The patterns accept any order of day and month and any clock format, because both depend on the device.
test.each([
  ['one day', '2026-06-05', null, null, /^\D*5\D* · All day$/],
  ['one day, given twice', '2026-06-05', '2026-06-05', '09:30:00', /^\D*5\D* · 0?9\D30\D*$/],
  ['several days', '2026-06-05', '2026-06-07', null, /^\D*5\D* – \D*7\D* · All day$/],
  ['an unreadable day', 'soon', null, '09:30', /^soon$/],
])('%s', (_, startsOn, endsOn, startTime, label) => {
  expect(formatEventDateLabel({ startsOn, endsOn, startTime })).toMatch(label)
})
