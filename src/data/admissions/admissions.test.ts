import { expect, test } from 'vitest'
import {
  type AdmissionApplicationDto,
  admissionApplicationDtoToDetailItem,
  admissionApplicationDtoToListItem,
} from './admissions.ts'

const application = (fields: object): AdmissionApplicationDto => ({
  id: '7d0f3a52-1111-4aaa-8bbb-2b7c6d5e4f30',
  instituteId: '7d0f3a52-2222-4aaa-8bbb-2b7c6d5e4f30',
  programId: null,
  status: 'draft',
  studentDisplayName: ' Asha Rao ',
  submittedAt: null,
  createdAt: '2026-03-05T06:30:00.000Z',
  convertedStudentId: null,
  decisionNote: null,
  payload: {},
  ...fields,
})

test('whatever applicants typed, a row can be shown', () => {
  expect(admissionApplicationDtoToListItem(application({ payload: { grade: ' ', class: 'Class 5 ' } }))).toMatchObject({
    name: 'Asha Rao',
    grade: 'Class 5',
    stage: 'submitted',
    status: 'draft',
    applied: '5 Mar 2026',
  })
  for (const payload of ['Class 5', null, { student: 'Asha', grade: 5 }]) {
    const detail = admissionApplicationDtoToDetailItem(application({ payload }))
    expect(detail).toMatchObject({ grade: '—', student: { name: 'Asha Rao', gender: '' }, parent: { mobile: '' } })
  }
})
