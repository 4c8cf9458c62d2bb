import { expect, test } from 'vitest'
import type { ApiClient } from '../../core/api/client.ts'
import { recordingClient } from '../../core/testing/recordingClient.ts'
import { cancelEvent, createEvent, publishEvent, updateEvent } from './eventWrites.ts'

const id = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const event = {
  instituteId: id,
  title: ' Sports day ',
  kind: 'function',
  source: 'calendar',
  startsOn: '2026-12-24',
} as const
const wireEvent = { institute_id: id, title: 'Sports day', kind: 'function', source: 'calendar' }

type Write = (client: ApiClient) => Promise<unknown>

test.each<[string, Write, unknown[]]>([
  [
    'a new date of the calendar, without what nobody chose',
    (client) => createEvent({ ...event, startTime: null, published: true }, client),
    ['POST', '/events', { ...wireEvent, starts_on: '2026-12-24', start_time: null, published: true }],
  ],
  [
    'an emptied field as null, and no other',
    (client) => updateEvent(` ${id} `, { title: ' Sports ', location: null }, client),
    ['PATCH', `/events/${id}`, { title: 'Sports', location: null }],
  ],
  [
    'why an event is cancelled, were it with no word',
    (client) => cancelEvent(id, { cancellationReason: '' }, client),
    ['POST', `/events/${id}/cancel`, { cancellation_reason: '' }],
  ],
])('sends %s', async (_, write, request) => {
  const { sent, client } = recordingClient()
  await write(client)
  expect(sent).toEqual([request])
})

test.each<[string, Write]>([
  ['institute_id must be a valid UUID', (client) => createEvent({ ...event, instituteId: '' }, client)],
  ['event_id must be a valid UUID', (client) => publishEvent('7', client)],
  ['At least one field is required', (client) => updateEvent(id, { title: undefined }, client)],
])('says "%s" before anything is sent', async (message, write) => {
  const { sent, client } = recordingClient()
  await expect(write(client)).rejects.toThrow(message)
  expect(sent).toEqual([])
})
