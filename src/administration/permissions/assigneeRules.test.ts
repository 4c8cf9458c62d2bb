/*
 * Runs one table of form variations through both the rules for a new login and those for an
 * existing one, because the two differ on purpose. Further tests cover the optional `needsPerson`
 * argument and the filtering of usernames.
 */
import { expect, test } from 'vitest'
import { type AssigneeForm, changedAssigneeErrors, newAssigneeErrors, usernameCharacters } from './assigneeRules.ts'

const complete: AssigneeForm = {
  linkedTeacherId: 'asha',
  linkedStaffId: '',
  displayName: 'Asha Verma',
  accessRoleId: 'desk',
  email: '',
  phone: '9000000001',
  password: 'Mango-tree-7',
  username: 'asha.verma',
  pin: '4711',
  assignedSectionKeys: [],
}

/**
 * Passing fields hold false or null, so only names with a message remain. They keep the key order
 * of the errors object, and the expected lists must follow it.
 */
const wrong = (errors: object) =>
  Object.entries(errors)
    .filter(([, message]) => message)
    .map(([name]) => name)

// Each row changes the complete form, then gives the fields expected to fail for a new login and
// for an existing one.
test.each<[string, Partial<AssigneeForm>, coordinator: boolean, created: string[], changed: string[]]>([
  ['a complete login', {}, false, [], []],
  ['no way to reach somebody', { phone: '' }, false, ['email'], ['email']],
  ['a short mobile number, which the service refuses for a new login', { phone: '90000' }, false, [], ['phone']],
  ['nobody linked', { linkedTeacherId: '' }, false, ['linkedTeacherId'], []],
  ['a staff member', { linkedTeacherId: '', linkedStaffId: 'dev' }, false, [], []],
  ['short secrets', { password: '1234567', pin: '123', username: 'ab' }, false, ['password', 'username', 'pin'], []],
  ['a password that the sign-in takes for none', { password: ' '.repeat(8) }, false, ['password'], []],
  ['a coordinator without sections', {}, true, ['assignedSectionKeys'], ['assignedSectionKeys']],
  ['a coordinator who is nobody’s record', { linkedTeacherId: '', assignedSectionKeys: ['10::A'] }, true, [], []],
])('%s', (_, change, isCoordinator, created, changed) => {
  const form = { ...complete, ...change }
  expect(wrong(newAssigneeErrors(form, isCoordinator))).toEqual(created)
  expect(wrong(changedAssigneeErrors(form, isCoordinator))).toEqual(changed)
})

// The third argument replaces the default, which would demand a linked person from anyone but a
// coordinator.
test('a school without a staff directory gives its clerk a login by name', () => {
  expect(wrong(newAssigneeErrors({ ...complete, linkedTeacherId: '' }, false, false))).toEqual([])
})

test('a login name takes letters, digits, dots, underscores and hyphens', () => {
  // `\w` covers only ASCII letters here, so "é" is dropped along with the spaces and "@".
  expect(usernameCharacters('Front Desk@School_1.a-b é')).toBe('FrontDeskSchool_1.a-b')
  expect(usernameCharacters('a'.repeat(70))).toHaveLength(64)
})
