import { expect, test } from 'vitest'
import { type MessageThread, threadCounterpartLabel } from './messages.ts'

const names = new Map([
  ['asha', 'Asha Rao'],
  ['ravi', 'Ravi Das'],
])
const group = { threadKind: 'group', groupClassLabel: ' Class 10 ', groupSectionLabel: 'B' }
const direct = { threadKind: 'direct', createdByUserId: 'me', counterpartUserId: 'asha' }

test.each<[string, object, string | null, string]>([
  ['a section', group, 'me', 'Class 10 B'],
  ['a group without labels', { threadKind: 'group' }, 'me', 'Class'],
  ['whom I wrote to', direct, 'me', 'Asha Rao'],
  ['who wrote to me', { ...direct, createdByUserId: 'asha', counterpartUserId: 'me' }, 'me', 'Asha Rao'],
  ['both sides of a conversation of others', { ...direct, createdByUserId: 'ravi' }, 'me', 'Ravi Das & Asha Rao'],
  ['somebody without a name', { ...direct, counterpartUserId: '4ac7fd89-51a0' }, 'me', 'User 4ac7fd89'],
  ['nobody', { ...direct, counterpartUserId: null }, 'me', 'Direct message'],
])('a conversation is named after %s', (_, thread, reader, label) => {
  expect(threadCounterpartLabel(thread as MessageThread, names, reader)).toBe(label)
})
