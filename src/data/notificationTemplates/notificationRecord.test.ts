import { expect, test } from 'vitest'
import type { NotificationPriority, TavrinNotificationCategory } from '../notifications/notificationWords.ts'
import { createTavrinNotification, fromAppNotification, toAppNotification } from './notificationRecord.ts'
import { buildTemplateInboxItem } from './templateInboxItem.ts'

const origin = { source: 'exams', audience: 'parent' } as const

test.each<[TavrinNotificationCategory, NotificationPriority, ...string[]]>([
  ['fees', 'normal', 'info', 'fees', 'normal', 'fees', 'normal'],
  ['certificates', 'success', 'positive', 'academic', 'normal', 'timetable', 'success'],
  ['complaints', 'important', 'warning', 'system', 'normal', 'system', 'normal'],
  ['announcements', 'critical', 'warning', 'circulars', 'high', 'announcements', 'important'],
])('%s, %s: shown as %s in %s (%s), and comes back as %s, %s', (category, priority, ...shown) => {
  const record = createTavrinNotification({ ...origin, category, priority, title: 'Title', message: 'Text' })
  const item = toAppNotification(record)
  const back = fromAppNotification(item, origin)
  expect([item.type, item.category, item.priority, back.category, back.priority]).toEqual(shown)
  expect(back).toMatchObject({ ...origin, id: record.id, message: 'Text', timestamp: record.timestamp })
})

test('a time that cannot be read is shown as it is', () => {
  const given = { ...origin, category: 'fees', title: '', message: '' } as const
  expect(toAppNotification(createTavrinNotification({ ...given, timestamp: 'soon' })).time).toBe('soon')
  expect(toAppNotification(createTavrinNotification({ ...given, timestamp: '2026-06-05T06:00:00' })).time).toBe(
    '5 Jun, 06:00 am',
  )
})

test('an item of the inbox made from a template opens the page of this application', () => {
  const message = 'Class 8-B is incomplete.'
  const templateId = 'attendance.admin.generic_update'
  const sent = { id: 'n1', createdAt: new Date().toISOString(), unread: true }
  expect(buildTemplateInboxItem({ ...sent, templateId, variables: { message } })).toMatchObject({
    title: 'Attendance update',
    desc: message,
    detail: message,
    time: 'Just now',
    category: 'attendance',
    href: '/student-attendance',
  })
})
