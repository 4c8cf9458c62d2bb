import { expect, test } from 'vitest'
import type { ApiClient } from '../core/api/client.ts'
import { recordingClient } from '../core/testing/recordingClient.ts'
import { createStudent, deleteStudent, type StudentCreateInput, updateStudent } from './studentWrites.ts'

const id = '4ac7fd89-51a0-48ab-bc38-8288ee503207'

const asha: StudentCreateInput = {
  instituteId: ` ${id} `,
  firstName: ' Asha ',
  surname: 'Rao',
  gender: 'female',
  address: ' 4 Temple Road ',
  status: 'active',
  accessStatus: 'active',
}
const ashaBody = {
  institute_id: id,
  first_name: 'Asha',
  surname: 'Rao',
  gender: 'female',
  address: '4 Temple Road',
  date_of_birth: null,
  class_label: null,
  section_label: null,
  roll_no: null,
  status: 'active',
  access_status: 'active',
  blood_group: null,
  emergency_contact: null,
  house: null,
  admission_number: null,
  legacy_code: null,
}

test.each<[string, Partial<StudentCreateInput>, object]>([
  ['only the required fields', {}, {}],
  ['a blank display name', { displayName: ' ' }, {}],
  ['a date as people write it', { dateOfBirth: '15/01/2010' }, { date_of_birth: '2010-01-15' }],
  ['a blank date', { dateOfBirth: ' ' }, {}],
  ['a parent without phone', { parentName: 'Ravi', parentPhone: ' ', parentRelationship: 'father' }, {}],
  [
    'a parent',
    { parentName: ' Ravi ', parentPhone: ' 9845012345', parentRelationship: 'father' },
    { parent_name: 'Ravi', parent_phone: '9845012345', parent_relationship: 'father' },
  ],
  [
    'a class',
    { classLabel: 'Class 5', sectionLabel: 'ROSE', rollNo: '०7' },
    { class_label: 'Class 5', section_label: 'ROSE', roll_no: '07' },
  ],
])('a new student with %s', async (_, given, body) => {
  const { sent, client } = recordingClient()
  await createStudent({ ...asha, ...given }, client)
  expect(sent).toEqual([['POST', '/students', { ...ashaBody, ...body }]])
})

test.each([
  ['cleared fields', { dateOfBirth: '', house: null }, { date_of_birth: null, house: null }],
  ['trimmed names', { firstName: ' Asha', displayName: ' ' }, { first_name: 'Asha', display_name: '' }],
  ['an undefined field', { accessStatus: 'hold' as const, house: undefined }, { access_status: 'hold' }],
])('a change with %s sends these alone', async (_, changes, body) => {
  const { sent, client } = recordingClient()
  await updateStudent(` ${id}`, changes, client)
  expect(sent).toEqual([['PATCH', `/students/${id}`, body]])
})

test.each([
  ['institute_id must be a valid UUID', (client: ApiClient) => createStudent({ ...asha, instituteId: 'x' }, client)],
  [
    'date_of_birth must be YYYY-MM-DD (got "31/02/2010")',
    (client: ApiClient) => createStudent({ ...asha, dateOfBirth: ' 31/02/2010' }, client),
  ],
  ['student_id must be a valid UUID', (client: ApiClient) => updateStudent('x', { house: 'Red' }, client)],
  ['At least one field is required', (client: ApiClient) => updateStudent(id, {}, client)],
  ['student_id must be a valid UUID', (client: ApiClient) => deleteStudent('', client)],
])('sends nothing: %s', async (message, write) => {
  const { sent, client } = recordingClient()
  await expect(write(client)).rejects.toThrow(message)
  expect(sent).toEqual([])
})
