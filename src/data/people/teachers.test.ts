/*
 * Checks how a teacher from the service becomes a list row. Each case overrides a few fields of
 * one complete teacher and names only the row fields that it cares about.
 */
import { expect, test } from 'vitest'
import { type TeacherDto, teacherDtoToListItem } from './teachers.ts'

/**
 * The blank label between the two sections is dropped, so the unchanged teacher counts 2 classes,
 * not 3.
 */
const teacher: TeacherDto = {
  id: '4ac7fd89-51a0-58ab-bc38-8288ee503207',
  instituteId: 'i',
  displayName: 'Asha Rao',
  department: null,
  teachingScope: 'dual_role',
  portalAccessLevel: 'faculty_only',
  status: 'on_leave',
  email: null,
  phone: null,
  employeeId: null,
  legacyCode: null,
  qualification: null,
  joinedOn: null,
  dateOfBirth: null,
  subjects: [],
  assignedSectionLabels: ['10-A', ' ', '10-B'],
  photoAssetPath: null,
  userProfileId: null,
  updatedAt: '2026-06-05T09:30:00.000Z',
}

// With no code and no phone, the label is the first eight characters of the id. A date that cannot
// be parsed stays as text, trimmed.
test.each([
  [{}, { role: 'both', status: 'on-leave', portalAccess: 'Faculty only', classes: 2 }],
  [{}, { employeeId: '—', identityLabel: '4ac7fd89', joined: '—' }],
  [
    { employeeId: ' ', legacyCode: 'T-17' },
    { employeeId: 'T-17', identityLabel: 'T-17' },
  ],
  [{ joinedOn: '2024-06-15' }, { joined: 'Jun 2024' }],
  [{ joinedOn: 'soon' }, { joined: 'soon' }],
  [{ dateOfBirth: '15/06/2010' }, { dateOfBirth: '2010-06-15' }],
  [{ dateOfBirth: ' unknown ' }, { dateOfBirth: 'unknown' }],
])('a teacher with %o shows %o', (given, row) => {
  expect(teacherDtoToListItem({ ...teacher, ...given })).toMatchObject(row)
})
