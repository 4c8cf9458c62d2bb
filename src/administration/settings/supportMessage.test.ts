import { expect, test } from 'vitest'
import { supportMailLink, supportMessageRefusal } from './supportMessage.ts'

const filled = { name: 'Asha', email: 'asha', subject: 'Fees & dues', message: ' ten letter ' }

test.each([
  ['ten characters', filled, true],
  ['nine characters', { ...filled, message: ' nine char ' }, false],
  ['blanks only', { ...filled, message: ' '.repeat(20) }, false],
  ['no subject', { ...filled, subject: ' ' }, false],
])('a message of %s', (_, message, isFine) => {
  expect(supportMessageRefusal(message) === null).toBe(isFine)
})

test('the mail program gets subject and lines whole', () => {
  const { searchParams } = new URL(supportMailLink(filled))
  expect(searchParams.get('subject')).toBe('Fees & dues')
  expect(searchParams.get('body')).toBe('Name: Asha\nEmail: asha\n\nten letter')
})
