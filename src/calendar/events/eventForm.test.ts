import { expect, test } from 'vitest'
import { BLANK_EVENT, eventKindFromTypeLabel, eventRules, eventSchedule } from './eventForm.ts'

test.each([
  ['one moment', '', null, null],
  ['a morning', '2026-06-05T12:00', null, '12:00'],
  ['three days', '2026-06-07T12:00', '2026-06-07', '12:00'],
])('%s', (_, end, endsOn, endTime) => {
  const event = { ...BLANK_EVENT, start: '2026-06-05T09:30', end }
  expect(eventSchedule(event, [])).toMatchObject({ startsOn: '2026-06-05', startTime: '09:30', endsOn, endTime })
  expect(eventRules(event).end).toBe(false)
})

test('a start that is moved behind the end is refused', () => {
  expect(eventRules({ ...BLANK_EVENT, start: '2026-06-05T12:00', end: '2026-06-05T09:30' }).end).toBeTruthy()
})

test('a custom type counts as a fixed one only if it is spelled exactly the same', () => {
  expect(eventKindFromTypeLabel('meeting')).toEqual({ kind: 'meeting', customKindLabel: null })
  expect(eventKindFromTypeLabel('Meeting')).toEqual({ kind: 'custom', customKindLabel: 'Meeting' })
})
