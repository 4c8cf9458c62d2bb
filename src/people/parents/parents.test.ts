import { expect, test } from 'vitest'
import type { LabelledParent, ParentListItem } from '../../data/people/parents.ts'
import { requestedParents, visibleParents } from './parentFilters.ts'
import { BLANK_PARENT_FORM, newParent, parentEditFormOf, parentErrors } from './parentForm.ts'

const parent = (name: string, fields: Partial<ParentListItem> = {}) =>
  ({
    name,
    email: 'x@post.example',
    phone: '9845012345',
    identityLabel: 'P-7',
    accessStatus: 'active',
    inviteStatus: 'active',
    ...fields,
  }) as ParentListItem

const parents = [
  parent('Mira Sen', { phone: '+91 98450 12345' }),
  parent('Anil Rao', { inviteStatus: 'pending', email: 'ANIL@post.example' }),
  parent('Tara Bose', { accessStatus: 'hold', phone: '9000000001' }),
]

test.each([
  ['everybody', '', 'all', ['Mira Sen', 'Anil Rao', 'Tara Bose']],
  ['an active parent who has been invited', '', 'active', ['Mira Sen']],
  ['a pending invite', '', 'pending', ['Anil Rao']],
  ['parents on hold', '', 'hold', ['Tara Bose']],
  ['a pasted name', ' mira  sen ', 'all', ['Mira Sen']],
  ['an e-mail in other letters', 'anil@', 'all', ['Anil Rao']],
  ['part of a phone number', '00001', 'all', ['Tara Bose']],
  ['a phone number that is stored in another form', '9845012345', 'active', ['Mira Sen']],
  ['a legacy code', 'p-7', 'hold', ['Tara Bose']],
  ['everybody, for a status that does not exist', '', 'gone', ['Mira Sen', 'Anil Rao', 'Tara Bose']],
])('the list finds %s', (_, q, status, names) => {
  expect(visibleParents(parents, { q, status }).map(({ name }) => name)).toEqual(names)
})

test('the service filters by what the list shows', () => {
  expect(requestedParents({ q: ' ', status: 'active' })).toEqual({ accessStatus: 'active', inviteStatus: 'active' })
  expect(requestedParents({ q: ' A&B ', status: 'pending' })).toEqual({ q: 'A&B', inviteStatus: 'pending' })
})

const contact = { name: 'Mira Sen', email: '', phone: '9845012345', address: '' }

test.each([
  [[], {}],
  [[], { email: ' mira@post.example ' }],
  [['name', 'phone'], { name: ' ', phone: '' }],
  [['email'], { email: 'mira@post' }],
  [['email'], { email: 'mira @post.example' }],
  [['phone'], { phone: '984501234' }],
])('a parent is refused for %j', (names, fields) => {
  const errors = Object.entries(parentErrors({ ...contact, ...fields })).filter(([, message]) => message)
  expect(errors.map(([name]) => name)).toEqual(names)
})

test('a phone number stored with its country code does not block other changes', () => {
  const stored = parentEditFormOf({ ...contact, phone: '+91 98450 12345' } as LabelledParent)
  expect(parentErrors(stored).phone).toBe(false)
})

test('children who were added or only picked are linked, the first with the new parent as its primary guardian', () => {
  const form = { ...BLANK_PARENT_FORM, ...contact, relationship: 'mother' as const, studentIds: ['b'], pickedId: 'a' }
  expect(newParent('school', form).initialLinks).toEqual([
    { studentId: 'b', relationship: 'mother', isPrimary: true },
    { studentId: 'a', relationship: 'mother', isPrimary: false },
  ])
})
