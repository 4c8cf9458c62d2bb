/*
 * Checks how a conversation is named, depending on its kind, on who began it and on who is
 * reading. The function under test is pure, so no school is needed.
 */
import { expect, test } from 'vitest'
import { type MessageThread, threadCounterpartLabel } from './messages.ts'

const names = new Map([
  ['asha', 'Asha Rao'],
  ['me', 'Vidya Hegde'],
])
/**
 * The spaces around "Class 10" are deliberate: the expected "Class 10 B" shows that labels are
 * trimmed before they are joined.
 */
const group = { threadKind: 'group', groupClassLabel: ' Class 10 ', groupSectionLabel: 'B' }
const direct = { threadKind: 'direct', createdByUserId: 'me', counterpartUserId: 'asha' }

test.each<[string, object, string | null, string]>([
  ['a section', group, 'me', 'Class 10 B'],
  ['a group without labels', { threadKind: 'group' }, 'me', 'Class'],
  ['whom I wrote to', direct, 'me', 'Asha Rao'],
  ['who wrote to me', { ...direct, createdByUserId: 'asha', counterpartUserId: 'me' }, 'me', 'Asha Rao'],
  [
    'who began a conversation of others',
    { ...direct, createdByUserId: 'asha', counterpartUserId: 'x' },
    'me',
    'Asha Rao',
  ],
  ['somebody without a name', { ...direct, counterpartUserId: '4ac7fd89-51a0' }, 'me', 'User 4ac7fd89'],
  ['nobody', { ...direct, counterpartUserId: null }, 'me', 'Direct message'],
  [
    'the counterpart, before it is known who reads',
    { ...direct, counterpartUserId: '4ac7fd89-51a0' },
    null,
    'User 4ac7fd89',
  ],
])('a conversation is named after %s', (_, thread, reader, label) => {
  // The rows contain just the fields that decide the name, hence the cast.
  expect(threadCounterpartLabel(thread as MessageThread, names, reader)).toBe(label)
})
