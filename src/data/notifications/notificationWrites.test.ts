import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import type { ApiClient } from '../../core/api/client.ts'
import { recordingClient } from '../../core/testing/recordingClient.ts'
import { notificationsQuery } from './notifications.ts'
import {
  deleteNotification,
  markAllNotificationsRead,
  markAllNotificationsReadInCache,
  markNotificationReadInCache,
  type SendNotificationRequest,
  sendNotification,
  updateNotificationFlags,
} from './notificationWrites.ts'

const id = (digit: number) => `9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f3${digit}`
const notice: SendNotificationRequest = {
  instituteId: ` ${id(1)} `,
  category: 'events',
  priority: 'normal',
  title: ' Sports day ',
  body: ' At nine. ',
  deepLink: null,
}
const wireNotice = {
  institute_id: id(1),
  category: 'events',
  priority: 'normal',
  title: 'Sports day',
  body: 'At nine.',
  deep_link: null,
}

type Write = (client: ApiClient) => Promise<unknown>

test.each<[string, Write, unknown[]]>([
  [
    'only the flag that was changed',
    (client) => updateNotificationFlags(` ${id(2)} `, { read: true }, client),
    ['PATCH', `/notifications/${id(2)}`, { read: true }],
  ],
  ['a deletion', (client) => deleteNotification(id(2), client), ['DELETE', `/notifications/${id(2)}`, null]],
  [
    'one request for all',
    (client) => markAllNotificationsRead(id(1), client),
    ['POST', '/notifications/mark-all-read', { institute_id: id(1) }],
  ],
  [
    'a notice to a group',
    (client) => sendNotification({ ...notice, audience: 'parents', recipientUserIds: [] }, client),
    ['POST', '/notifications', { ...wireNotice, audience: 'parents' }],
  ],
  [
    'a notice to chosen people',
    (client) => sendNotification({ ...notice, recipientUserIds: [id(3)], dedupeKey: 'day' }, client),
    ['POST', '/notifications', { ...wireNotice, recipient_user_ids: [id(3)], dedupe_key: 'day' }],
  ],
])('sends %s', async (_, write, request) => {
  const { sent, client } = recordingClient()
  await write(client)
  expect(sent).toEqual([request])
})

const EITHER = 'Provide either recipient_user_ids or audience (not both, not neither)'

test.each<[string, Write]>([
  ['At least one field is required', (client) => updateNotificationFlags(id(2), {}, client)],
  ['item_id must be a valid UUID', (client) => deleteNotification('2', client)],
  [EITHER, (client) => sendNotification({ ...notice, recipientUserIds: [] }, client)],
  [EITHER, (client) => sendNotification({ ...notice, audience: 'students', recipientUserIds: [id(3)] }, client)],
  [
    'recipient_user_ids must be valid UUIDs',
    (client) => sendNotification({ ...notice, recipientUserIds: ['3'] }, client),
  ],
])('%s: nothing is sent', async (message, write) => {
  const { sent, client } = recordingClient()
  await expect(write(client)).rejects.toThrow(message)
  expect(sent).toEqual([])
})

test('what is marked read stays so when an older answer arrives late', async () => {
  const cache = new QueryClient()
  const { queryKey } = notificationsQuery(id(1))
  const unread = {
    status: 'ready',
    errorMessage: null,
    items: [2, 3].map((digit) => ({ id: id(digit), unread: true })),
  }
  const unreadIds = () =>
    cache.getQueryData<typeof unread>(queryKey)?.items.flatMap((item) => (item.unread ? [item.id] : []))

  await markAllNotificationsReadInCache(cache, id(1))
  expect(unreadIds()).toBeUndefined()

  cache.setQueryData(queryKey, unread)
  let answer = () => {}
  const late = new Promise<typeof unread>((resolve) => {
    answer = () => resolve(unread)
  })
  const reading = cache.fetchQuery({ queryKey, queryFn: () => late }).catch(() => {})
  await markNotificationReadInCache(cache, id(1), id(2))
  answer()
  await reading
  expect(unreadIds()).toEqual([id(3)])
  await markAllNotificationsReadInCache(cache, id(1))
  expect(unreadIds()).toEqual([])
})
