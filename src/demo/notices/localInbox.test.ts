import { beforeEach, expect, test, vi } from 'vitest'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import { readAdminNotifications, upsertAdminNotification } from './localInbox.ts'

const KEY = 'tavrin.admin.notification-center.v1'
let stored: FakeStorage

beforeEach(() => {
  stored = new FakeStorage()
  vi.stubGlobal('localStorage', stored)
})

test('the first read keeps ten notices, four of them unread, and a new one stands before them once', () => {
  const first = readAdminNotifications()
  expect(first).toHaveLength(10)
  expect(first.filter(({ unread }) => unread)).toHaveLength(4)
  expect(JSON.parse(stored.getItem(KEY) ?? '')).toEqual(first)

  const notice = { ...first[3]!, title: 'Changed' }
  upsertAdminNotification(notice)
  expect(readAdminNotifications().map(({ id }) => id)).toEqual([
    notice.id,
    ...first.map(({ id }) => id).toSpliced(3, 1),
  ])
})

test('an unreadable stored inbox is not overwritten', () => {
  stored.setItem(KEY, '{"version":2}')
  expect(readAdminNotifications()).toHaveLength(10)
  expect(stored.getItem(KEY)).toBe('{"version":2}')
})
