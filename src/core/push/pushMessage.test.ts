import { expect, test } from 'vitest'
import { alertFromPush } from './pushMessage.ts'

test.each([
  ['a critical push', { priority: 'critical' }, 'alert', 'emergency'],
  ['a school alert', { presentation: 'alert' }, 'alert', 'mandatory'],
  ['an emergency among school alerts', { presentation: 'alert', alertSeverity: 'emergency' }, 'alert', 'emergency'],
  ['anything else', { priority: 'normal' }, 'notification', 'mandatory'],
])('%s', (_, data, variant, severity) => {
  expect(alertFromPush({ title: 'School closed', data })).toMatchObject({ variant, severity })
})

test('texts come from the data where the push itself has none, and links from outside are dropped', () => {
  const data = { title: 'Bus 4 is late', body: 'Ten minutes', href: 'https://evil.example' }
  expect(alertFromPush({ data })).toMatchObject({ title: 'Bus 4 is late', body: 'Ten minutes', href: undefined })
})
