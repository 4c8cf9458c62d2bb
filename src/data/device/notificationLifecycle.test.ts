import { beforeEach, expect, test, vi } from 'vitest'
import { writeText } from '../../core/storage/storage.ts'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import type { AppNotification } from '../notifications/notifications.ts'
import {
  applyNotificationRetention,
  isNotificationStarred,
  loadNotificationRecycleBin,
  restoreNotificationFromBin,
  setNotificationStarred,
  softDeleteNotification,
} from './notificationLifecycle.ts'

const now = Date.parse('2026-06-10T06:00:00Z')
const DAY_MS = 86_400_000
const MINUTE_MS = 60_000

const item = (id: string, ageMs: number) =>
  ({ id, title: id, desc: '', createdAt: new Date(now - ageMs).toISOString() }) as AppNotification

beforeEach(() => {
  vi.stubGlobal('localStorage', new FakeStorage())
  vi.useFakeTimers({ now })
})

const ids = (list: { id: string }[]) => list.map(({ id }) => id)

test('after 90 days a notification goes to the bin, unless it is starred, and after 15 more it is gone', () => {
  writeText('tavrin.notification-lifecycle.v1', '{"recycled": 5}')
  setNotificationStarred('starred', true)
  const items = [item('old', 90 * DAY_MS), item('young', 90 * DAY_MS - MINUTE_MS), item('starred', 400 * DAY_MS)]
  const undated = { ...item('undated', 0), createdAt: 'some day' }

  expect(ids(applyNotificationRetention([...items, undated]))).toEqual(['young', 'starred', 'undated'])
  applyNotificationRetention(items)
  expect(ids(loadNotificationRecycleBin())).toEqual(['old'])

  vi.setSystemTime(now + 15 * DAY_MS - MINUTE_MS)
  expect(ids(loadNotificationRecycleBin())).toEqual(['old'])
  vi.setSystemTime(now + 15 * DAY_MS)
  expect(loadNotificationRecycleBin()).toEqual([])
})

test('what was deleted can be taken back once, without its star', () => {
  setNotificationStarred('a', true)
  for (const id of ['a', 'b', 'a']) softDeleteNotification(item(id, 0))
  expect(ids(loadNotificationRecycleBin())).toEqual(['a', 'b'])
  expect(isNotificationStarred('a')).toBe(false)
  expect(restoreNotificationFromBin('a')).toMatchObject({ id: 'a' })
  expect(restoreNotificationFromBin('a')).toBeNull()
  expect(ids(loadNotificationRecycleBin())).toEqual(['b'])
})
