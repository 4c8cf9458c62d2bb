import { expect, test } from 'vitest'
import type { MessageRecipient } from '../../data/messages.ts'
import { recipientOptionLabel, toggleRecipient } from './recipients.ts'

const student = (userId: string, ...linkedParentUserIds: string[]): MessageRecipient => ({
  userId,
  displayName: ' Asha Rao ',
  role: 'student',
  classLabel: 'Class 8 ',
  sectionLabel: 'B',
  linkedParentUserIds,
})
const mother: MessageRecipient = { userId: 'mother', displayName: ' ', role: 'parent', classLabel: 'Class 8' }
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

test('only students are told apart by their class', () => {
  expect([asha, mother].map(recipientOptionLabel)).toEqual(['Asha Rao · Student · Class 8-B', 'Unnamed · Parent'])
})
