import { expect, test } from 'vitest'
import type { ApiClient } from '../core/api/client.ts'
import { recordingClient } from '../core/testing/recordingClient.ts'
import {
  type CreateTeacherInput,
  createTeacher,
  resetTeacherCredentials,
  type TeacherChanges,
  updateTeacher,
} from './teacherWrites.ts'

const id = '4ac7fd89-51a0-48ab-bc38-8288ee503207'

const meera: CreateTeacherInput = {
  instituteId: ` ${id} `,
  displayName: ' Meera Iyer ',
  department: 'Science ',
  teachingScope: 'dual_role',
  portalAccessLevel: 'faculty_only',
  phone: '+91 98450-12345',
}
const meeraBody = {
  institute_id: id,
  display_name: 'Meera Iyer',
  department: 'Science',
  teaching_scope: 'dual_role',
  portal_access_level: 'faculty_only',
  phone: '9845012345',
}

test.each<[string, Partial<CreateTeacherInput>, object]>([
  ['nothing but the required fields', {}, {}],
  [
    'blank fields, which are left out',
    { status: '', email: ' ', dateOfBirth: '', subjects: [' '], assignments: [], classTeacherSectionIds: [] },
    {},
  ],
  [
    'a date as people write it',
    { dateOfBirth: '12/05/1990', joinedOn: '2020-6-1' },
    { date_of_birth: '1990-05-12', joined_on: '2020-06-01' },
  ],
  [
    'links to sections',
    { subjects: [' Physics', ''], assignments: [{ sectionId: 'a', subjectId: 'b' }], classTeacherSectionIds: ['c'] },
    {
      subjects: ['Physics'],
      assignments: [{ section_id: 'a', subject_id: 'b' }],
      class_teacher_section_ids: ['c'],
    },
  ],
])('a new teacher with %s', async (_, fields, body) => {
  const { sent, client } = recordingClient()
  await createTeacher({ ...meera, ...fields }, client)
  expect(sent).toEqual([['POST', '/teachers', { ...meeraBody, ...body }]])
})

test.each<[string, TeacherChanges, object]>([
  [
    'blank fields, which are emptied',
    { phone: ' ', email: '', dateOfBirth: null, subjects: [' '], assignedSectionLabels: [] },
    { phone: null, email: null, date_of_birth: null, subjects: null, assigned_section_labels: null },
  ],
  ['no homeroom', { classTeacherSectionIds: [], qualification: undefined }, { class_teacher_section_ids: [] }],
  ['a phone with country code', { phone: '919845012345' }, { phone: '9845012345' }],
])('a change to %s', async (_, changes, body) => {
  const { sent, client } = recordingClient()
  await updateTeacher(` ${id} `, changes, client)
  expect(sent).toEqual([['PATCH', `/teachers/${id}`, body]])
})

const badDay = 'date_of_birth must be YYYY-MM-DD (got "31/02/1990")'
const badPhone = 'A valid 10-digit mobile number is required'
test.each<[string, (client: ApiClient) => Promise<unknown>]>([
  ['institute_id must be a valid UUID', (client) => createTeacher({ ...meera, instituteId: '', phone: '1' }, client)],
  [badPhone, (client) => createTeacher({ ...meera, phone: '98450', dateOfBirth: 'x' }, client)],
  [badDay, (client) => createTeacher({ ...meera, dateOfBirth: ' 31/02/1990' }, client)],
  ['teacher_id must be a valid UUID', (client) => updateTeacher('x', {}, client)],
  ['At least one field is required', (client) => updateTeacher(id, {}, client)],
  // Sent unchecked, the incomplete number would overwrite the one that the teacher signs in with.
  [badPhone, (client) => updateTeacher(id, { phone: '98450' }, client)],
  ['teacher_id must be a valid UUID', (client) => resetTeacherCredentials('x', client)],
])('sends nothing: %s', async (message, write) => {
  const { sent, client } = recordingClient()
  await expect(write(client)).rejects.toThrow(message)
  expect(sent).toEqual([])
})
