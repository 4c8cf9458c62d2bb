import { expect, test } from 'vitest'
import type { ApiClient } from '../../core/api/client.ts'
import { recordingClient } from '../../core/testing/recordingClient.ts'
import { createExam, deleteExam, updateExam } from './examWrites.ts'

const id = (digit: number) => `9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f3${digit}`
const exam = {
  instituteId: id(1),
  academicYearId: id(2),
  name: ' Half-yearly ',
  header: 'Half-yearly',
  startDate: '2026-03-02',
  endDate: '2026-03-03',
  defaultStartsAt: '09:00',
  defaultEndsAt: '12:00',
  totalMarks: 100,
  internalMarks: null,
  externalMarks: 80,
  audienceScope: 'section',
} as const
const paper = { subjectId: id(5), paperDate: '2026-03-02', startsAt: '09:00', endsAt: '12:00', room: null }
const wirePaper = { subject_id: id(5), paper_date: '2026-03-02', starts_at: '09:00', ends_at: '12:00', room: null }

test.each<[string, (client: ApiClient) => Promise<unknown>, unknown[]]>([
  [
    'an exam with a paper that nobody watches over yet',
    (client) =>
      createExam(
        { ...exam, targetSections: [{ sectionId: id(3), classId: id(4) }], subjectSchedules: [paper] },
        client,
      ),
    [
      'POST',
      '/exams',
      {
        institute_id: id(1),
        academic_year_id: id(2),
        name: 'Half-yearly',
        header: 'Half-yearly',
        start_date: '2026-03-02',
        end_date: '2026-03-03',
        default_starts_at: '09:00',
        default_ends_at: '12:00',
        total_marks: 100,
        internal_marks: null,
        external_marks: 80,
        audience_scope: 'section',
        target_sections: [{ section_id: id(3), class_id: id(4) }],
        subject_schedules: [wirePaper],
      },
    ],
  ],
  [
    'the end of a share',
    (client) => updateExam(` ${id(6)} `, { internalMarks: null }, client),
    ['PATCH', `/exams/${id(6)}`, { internal_marks: null }],
  ],
  [
    'the end of all papers',
    (client) => updateExam(id(6), { subjectSchedules: [] }, client),
    ['PATCH', `/exams/${id(6)}`, { subject_schedules: [] }],
  ],
  ['the end of an exam', (client) => deleteExam(id(6), client), ['DELETE', `/exams/${id(6)}`, null]],
])('sends %s', async (_, write, request) => {
  const { sent, client } = recordingClient()
  await write(client)
  expect(sent).toEqual([request])
})

test('a change without fields is not sent', async () => {
  const { sent, client } = recordingClient()
  await expect(updateExam(id(6), {}, client)).rejects.toThrow('At least one field is required')
  expect(sent).toEqual([])
})
