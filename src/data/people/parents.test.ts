import { expect, test } from 'vitest'
import { type ParentLinkDto, parentDtoToListItem } from './parents.ts'

const parent = {
  id: 'p',
  instituteId: 'i',
  name: ' ',
  phone: '9000000001',
  email: null,
  address: null,
  inviteStatus: 'active',
  accessStatus: 'active',
  legacyCode: null,
  userProfileId: null,
  updatedAt: '2026-06-05T09:30:00.000Z',
} as const

const link = (relationship: ParentLinkDto['relationship'], isPrimary: boolean, status: ParentLinkDto['status']) => ({
  id: relationship,
  studentId: `child of ${relationship}`,
  relationship,
  isPrimary,
  isEmergencyContact: false,
  status,
})

test.each([
  [
    'an ended link does not count',
    [link('mother', true, 'inactive'), link('father', false, 'active')],
    'Father',
    '1 linked child',
  ],
  [
    'the primary link decides',
    [link('guardian', false, 'active'), link('mother', true, 'active')],
    'Mother',
    '2 linked children',
  ],
  ['nobody is linked', [], 'Guardian', 'No linked children'],
])('a parent row: %s', (_, links, relationship, linkedChildrenLabel) => {
  expect(parentDtoToListItem({ ...parent, links })).toMatchObject({
    name: 'Guardian',
    relationship,
    linkedChildrenLabel,
    linkedChildrenCount: links.filter((one) => one.status === 'active').length,
  })
})
