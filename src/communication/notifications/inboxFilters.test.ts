import { expect, test } from 'vitest'
import type { AppNotification } from '../../data/notifications/notifications.ts'
import { filterAdminNotifications } from './inboxFilters.ts'

const now = Date.parse('2026-06-10T12:00:00Z')
const item = (id: string, createdAt: string, category = 'fees') =>
  ({
    id,
    createdAt,
    category,
    title: id,
    desc: 'Second instalment',
    detail: '',
    templateId: 'x.due',
  }) as AppNotification
const items = [
  item('new', '2026-06-09T12:00:01Z'),
  item('old', '2026-06-09T12:00:00Z', 'events'),
  item('older', '2026-05-12T00:00:00Z'),
  item('undated', 'soon'),
]

test.each([
  [{}, ['new', 'old', 'older', 'undated']],
  [{ date: 'today' }, ['new']],
  [{ date: '7d' }, ['new', 'old']],
  [{ date: '30d', category: 'fees' }, ['new', 'older']],
  [{ q: ' OLD ' }, ['old', 'older']],
  [{ q: 'x.DUE', category: 'events' }, ['old']],
])('the filters %o leave %o', (filters, ids) => {
  const shown = filterAdminNotifications(items, { q: '', date: 'all', category: 'all', ...filters }, now)
  expect(shown.map(({ id }) => id)).toEqual(ids)
})
