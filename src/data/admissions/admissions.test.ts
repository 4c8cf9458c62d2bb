import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { fetchAdminQuery } from '../../core/query/useAdminQuery.ts'
import { openSchool } from '../testing.ts'
import {
  type AdmissionApplicationDto,
  admissionApplicationDtoToDetailItem,
  admissionApplicationDtoToListItem,
  documentCountsQuery,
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

test('an application that arrives while the counts are known gets its own', async () => {
  const { instituteId, world } = await openSchool()
  const [newest, ...known] = world.admissionApplications.all().filter((each) => each.instituteId === instituteId)
  const client = new QueryClient()
  const countsOf = (applications: { id: string }[]) =>
    fetchAdminQuery(client, documentCountsQuery(instituteId, applications), 60_000)
  expect(await countsOf(known)).not.toHaveProperty(newest!.id)
  expect(await countsOf([newest!, ...known])).toHaveProperty(newest!.id)
})
