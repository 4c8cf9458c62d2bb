import { expect, test } from 'vitest'
import { formatBroadcastTime, schoolAlertCategoryLabel } from './schoolAlertWords.ts'

test('what nobody here knows is shown as the service sends it', () => {
  expect(formatBroadcastTime('soon')).toBe('soon')
  expect(formatBroadcastTime('2026-06-05T04:00:00Z')).toMatch(/^\d+ Jun, \d+:\d\d [ap]m$/)
  expect(['remark', 'drill'].map(schoolAlertCategoryLabel)).toEqual(['Remark', 'drill'])
})
