import { beforeAll, expect, test } from 'vitest'
import {
  type AdmissionApplicationDto,
  admissionApplicationDtoToDetailItem,
  admissionApplicationDtoToListItem,
  loadAdmissionApplications,
} from './admissions.ts'
import { openSchool, type School } from './testing.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

const application = (fields: object): AdmissionApplicationDto => ({
  id: '7d0f3a52-1111-4aaa-8bbb-2b7c6d5e4f30',
  instituteId: school.instituteId,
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

test('papers that cannot be read leave their own application without a count, and no other', async () => {
  await school.failNext('/admissions/applications/', 500, 'Down')
  const { items, status } = await loadAdmissionApplications(school.instituteId)
  expect(status).toBe('ready')
  const uncounted = items.filter(({ docs }) => docs === '—/—')
  expect(uncounted).toHaveLength(1)
  expect(items.some(({ docs }) => /^[12]\/3$/.test(docs))).toBe(true)
  // One applicant has sent no papers at all.
  expect(items.some(({ docs }) => docs === '0/0')).toBe(true)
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
    expect(detail.timeline).toEqual([{ label: 'Application created', at: '2026-03-05T06:30:00.000Z' }])
  }
})
