import { expect, test } from 'vitest'
import type { ApiClient } from '../core/api/client.ts'
import { recordingClient } from '../core/testing/recordingClient.ts'
import { createEnrollment, type EnrollmentCreateInput, updateEnrollment } from './enrollmentWrites.ts'

const id = (digit: number) => `9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f3${digit}`

const enrollment: EnrollmentCreateInput = {
  instituteId: id(1),
  academicYearId: ` ${id(2)} `,
  studentId: id(3),
  classId: id(4),
  sectionId: id(5),
  rollNo: '7A',
  enrolledOn: '2026-06-01',
  status: 'active',
}

test.each<[string, (client: ApiClient) => Promise<unknown>, unknown[]]>([
  [
    'a place in a section',
    (client) => createEnrollment(enrollment, client),
    [
      'POST',
      '/enrollments',
      {
        institute_id: id(1),
        academic_year_id: id(2),
        student_id: id(3),
        class_id: id(4),
        section_id: id(5),
        roll_no: '7A',
        enrolled_on: '2026-06-01',
        status: 'active',
      },
    ],
  ],
  [
    'a roll number in the usual digits',
    (client) => updateEnrollment(id(6), { rollNo: '१२A' }, client),
    ['PATCH', `/enrollments/${id(6)}`, { roll_no: '12A' }],
  ],
  [
    'a move and the return of a student',
    (client) => updateEnrollment(id(6), { sectionId: ` ${id(5)}`, classId: id(4), withdrawnOn: null }, client),
    ['PATCH', `/enrollments/${id(6)}`, { class_id: id(4), section_id: id(5), withdrawn_on: null }],
  ],
])('sends %s', async (_, write, request) => {
  const { sent, client } = recordingClient()
  await write(client)
  expect(sent).toEqual([request])
})

test('names the first malformed id before anything is sent', async () => {
  const { sent, client } = recordingClient()
  await expect(createEnrollment({ ...enrollment, classId: '5', sectionId: 'A' }, client)).rejects.toThrow(
    'class_id must be a valid UUID',
  )
  await expect(updateEnrollment('', {}, client)).rejects.toThrow('enrollment_id must be a valid UUID')
  expect(sent).toEqual([])
})
