import { expect, test } from 'vitest'
import { recycleDaysLeft, toRecycleItems } from './recycleBin.ts'

test.each([
  [0, 90],
  [83.5, 7],
  [89.2, 1],
  [100, 0],
  [NaN, 0],
])('what was deleted %d days ago has %d left', (days, left) => {
  const now = Date.parse('2026-12-24T10:00:00Z')
  const deletedAt = Number.isNaN(days) ? 'yesterday' : new Date(now - days * 86_400_000).toISOString()
  expect(recycleDaysLeft(deletedAt, now)).toBe(left)
})

test('entries are sorted newest first, with placeholders for missing texts', () => {
  const entry = { id: 'a', module: 'Storage', title: ' ', deletedAt: '2026-12-01T00:00:00Z' }
  const newer = { ...entry, id: 'b', deletedAt: '2026-12-02T00:00:00Z', deletedByUserId: '3f2a9c71-5f0e-4c7c-9d0a-1' }
  expect(toRecycleItems([entry, newer])).toMatchObject([
    { id: 'b', deletedBy: 'User 3f2a9c71' },
    { id: 'a', title: 'Untitled item', deletedBy: 'User' },
  ])
})
