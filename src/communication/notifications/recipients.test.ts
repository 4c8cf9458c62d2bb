import { expect, test } from 'vitest'
import type { MessageRecipient } from '../../data/notifications/messages.ts'
import { toggleRecipient } from './recipients.ts'

const student = (userId: string, ...linkedParentUserIds: string[]): MessageRecipient => ({
  userId,
  displayName: userId,
  role: 'student',
  linkedParentUserIds,
})
const mother: MessageRecipient = { userId: 'mother', displayName: 'mother', role: 'parent' }
const [asha, ravi] = [student('asha', 'mother', 'father'), student('ravi', 'mother')]
const people = [asha, ravi, mother]

test.each([
  ['a student brings both parents', [], asha, ['asha', 'mother', 'father']],
  ['a parent who is ticked already stays once', ['mother'], ravi, ['mother', 'ravi']],
  ['the parents leave with the student', ['mother', 'asha', 'father'], asha, []],
  ['unless a brother still needs them', ['asha', 'mother', 'father', 'ravi'], asha, ['mother', 'ravi']],
  ['a parent leaves alone', ['asha', 'mother', 'father'], mother, ['asha', 'father']],
])('%s', (_, ticked, person, expected) => {
  expect(toggleRecipient(ticked, person, people)).toEqual(expected)
})
