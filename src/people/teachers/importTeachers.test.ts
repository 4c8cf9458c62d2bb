import { expect, test } from 'vitest'
import { openSchool } from '../../data/testing.ts'
import type { TeacherImportRow } from '../import/teacherRows.ts'
import { importSummary, importTeachers } from './importTeachers.ts'

const row = (displayName: string, phone: string, more: Partial<TeacherImportRow> = {}): TeacherImportRow => ({
  rowNumber: 0,
  displayName,
  phone,
  department: '',
  email: '',
  employeeId: '',
  qualification: '',
  teachingScope: '',
  subjects: '',
  assignedSections: '',
  classTeacherSections: '',
  dateOfBirth: '',
  joinedOn: '',
  ...more,
})

test('every row is tried, and the summary names those that failed', async () => {
  const { instituteId, world } = await openSchool()
  const colleague = world.teachers.where({ instituteId }).find(({ phone }) => phone?.length === 10)!
  const outcome = await importTeachers(
    [
      row('Asha Rao', '+91 98111 00001', {
        teachingScope: 'class_teacher',
        subjects: 'Physics; Art',
        assignedSections: 'CLASS-9-A',
        classTeacherSections: 'class 9-b',
      }),
      row('Asha Rao', '9811100001'),
      row('Shown Already', '9811100002'),
      // Not among the loaded teachers, so only the service knows the number.
      row('Not Shown Yet', colleague.phone!),
      row('Ravi Das', '9811100003', { dateOfBirth: '31/02/1990' }),
      row('Uma Sen', '9811100004', { teachingScope: 'Activity-Coordinator', joinedOn: '1/6/2024' }),
    ].map((given, index) => ({ ...given, rowNumber: index + 2 })),
    instituteId,
    ['+919811100002'],
  )
  expect(outcome).toEqual({
    created: 2,
    issues: [
      'Asha Rao: phone already exists (row 3)',
      'Shown Already: phone already exists (row 4)',
      expect.stringMatching(/^Not Shown Yet: .*already exists/),
      'Ravi Das: date_of_birth must be YYYY-MM-DD (got "31/02/1990") (row 6)',
    ],
  })
  expect(importSummary(outcome)).toMatch(/^2 teachers created · 4 failed\. Asha Rao: .* · Shown .* · Not Shown .*…$/)
  expect(importSummary({ created: 3, issues: [] })).toBe('3 teachers created')

  const [asha] = world.teachers.where({ phone: '9811100001' })
  expect(asha).toMatchObject({ teachingScope: 'subject_teacher', department: 'General', subjects: ['Physics', 'Art'] })
  expect(world.teachers.where({ phone: '9811100004' })).toMatchObject([
    { teachingScope: 'activity_coordinator', joinedOn: '2024-06-01' },
  ])
  // Class 9 also exists in other years, whose sections must not change.
  const led = world.sections.where({ classTeacherId: asha!.id })
  expect(led.map(({ code, academicYearId }) => [code, world.academicYears.get(academicYearId)?.status])).toEqual([
    ['B', 'active'],
  ])
})
