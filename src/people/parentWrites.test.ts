import { expect, test } from 'vitest'
import type { ApiClient } from '../core/api/client.ts'
import { recordingClient } from '../core/testing/recordingClient.ts'
import {
  createParent,
  createParentLink,
  deleteParentLink,
  type ParentCreateInput,
  updateParent,
  updateParentLink,
} from './parentWrites.ts'

const INSTITUTE = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const PARENT = '1c7a529f-3e5a-4b0d-8a11-7c6d2b5e4f30'
const LINK = '7a529f1c-5a3e-4d0b-9a11-5e4f2b7c6d30'
const STUDENT = '529f1c7a-5a3e-4d0b-aa11-6d5e2b7c4f30'

const parent: ParentCreateInput = { instituteId: ` ${INSTITUTE} `, name: ' Mira Sen ', phone: '9845012345' }
const created = {
  institute_id: INSTITUTE,
  name: 'Mira Sen',
  phone: '9845012345',
  email: null,
  address: null,
  legacy_code: null,
  user_profile_id: null,
}
const link = { studentId: ` ${STUDENT} `, relationship: 'mother' as const }
const linked = { student_id: STUDENT, relationship: 'mother' }

test.each<[string, (client: ApiClient) => Promise<unknown>, unknown[]]>([
  ['a parent alone', (client) => createParent({ ...parent, initialLinks: [] }, client), ['POST', '/parents', created]],
  [
    'a parent with a portal and a child',
    (client) =>
      createParent({ ...parent, provisionAccess: true, initialLinks: [{ ...link, isPrimary: true }] }, client),
    ['POST', '/parents', { ...created, provision_access: true, initial_links: [{ ...linked, is_primary: true }] }],
  ],
  [
    'an emptied field',
    (client) => updateParent(PARENT, { email: null }, client),
    ['PATCH', `/parents/${PARENT}`, { email: null }],
  ],
  [
    'changed fields alone',
    (client) => updateParent(PARENT, { address: '  ', accessStatus: 'hold' }, client),
    ['PATCH', `/parents/${PARENT}`, { address: null, access_status: 'hold' }],
  ],
  [
    'a link, whole',
    (client) =>
      createParentLink(PARENT, { ...link, isPrimary: false, isEmergencyContact: true, status: 'active' }, client),
    [
      'POST',
      `/parents/${PARENT}/links`,
      { ...linked, is_primary: false, is_emergency_contact: true, status: 'active' },
    ],
  ],
  [
    'one flag of a link',
    (client) => updateParentLink(PARENT, LINK, { isPrimary: false }, client),
    ['PATCH', `/parents/${PARENT}/links/${LINK}`, { is_primary: false }],
  ],
])('sends %s', async (_, write, request) => {
  const { sent, client } = recordingClient()
  await write(client)
  expect(sent).toEqual([request])
})

test.each<[string, (client: ApiClient) => Promise<unknown>]>([
  ['institute_id must be a valid UUID', (client) => createParent({ ...parent, instituteId: 'x' }, client)],
  ['parent_id must be a valid UUID', (client) => updateParent('x', {}, client)],
  ['At least one field is required', (client) => updateParent(PARENT, {}, client)],
  [
    'student_id must be a valid UUID',
    (client) =>
      createParentLink(
        PARENT,
        { ...link, studentId: 'x', isPrimary: true, isEmergencyContact: true, status: 'active' },
        client,
      ),
  ],
  ['At least one field is required', (client) => updateParentLink(PARENT, LINK, { status: undefined }, client)],
  ['link_id must be a valid UUID', (client) => deleteParentLink(PARENT, 'x', client)],
])('refuses before sending: %s', async (message, write) => {
  const { sent, client } = recordingClient()
  await expect(write(client)).rejects.toThrow(message)
  expect(sent).toEqual([])
})
