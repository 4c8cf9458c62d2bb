/*
 * Follows an applicant to a student record and a job candidate to a teacher record. Both tests try
 * the conversion too early, then in the right status, then once more to show that repeating it
 * creates nothing new. They take suitable applicants from the first data instead of creating them,
 * through one client signed in beforehand.
 */
import { beforeAll, expect, test } from 'vitest'
import { NEEMGROVE } from './firstData/place.ts'
import { startStandin, type TestClient } from './testing.ts'

/**
 * Covers both portals, so only one of the two converted ids applies to a given applicant.
 */
interface Applicant {
  id: string
  status: string
  convertedStudentId: string | null
  convertedTeacherId: string | null
}

const { as } = startStandin()
const query = `?institute_id=${NEEMGROVE.instituteId}`
let vidya: TestClient

beforeAll(async () => {
  vidya = await as('vidya.hegde')
})

/**
 * Finds the first applicant in a status who is not converted yet. A converted one would answer
 * with the existing person and never reach the status check.
 */
async function applicant(people: string, status: string): Promise<Applicant> {
  const { data } = await vidya.get(`/${people}/applications${query}`)
  return data.find((each: Applicant) => each.status === status && !each.convertedStudentId && !each.convertedTeacherId)
}

test('an approved applicant becomes a student once, with a seat and a family', async () => {
  const { id } = await applicant('admissions', 'review')
  const path = `/admissions/applications/${id}`
  const body = {
    first_name: 'Mira',
    surname: 'Sen',
    address: '1 Lake Road',
    gender: 'female',
    date_of_birth: '2015-02-03',
    class_label: 'Class 5',
    section_label: 'ROSE',
    roll_no: null,
    admission_number: 'NE-9001',
    blood_group: null,
    parent_name: 'Uma Sen',
    parent_phone: '9811122334',
    parent_email: 'uma@post.example',
    parent_relationship: 'mother',
    create_parent_account: true,
  }
  // The applicant is still in review, so the conversion is refused until the transition below.
  expect(await vidya.post(`${path}/convert-to-student`, body)).toMatchObject({ status: 409 })
  await vidya.post(`${path}/transition`, { status: 'approved' })
  const { data: first } = await vidya.post(`${path}/convert-to-student`, body)
  // The repeated call returns the ids stored by the first one.
  expect((await vidya.post(`${path}/convert-to-student`, body)).data).toEqual(first)

  // The body sent no roll number, so 41 was assigned when the student was seated in the section.
  expect((await vidya.get(`/students${query}&limit=10&q=NE-9001`)).data).toMatchObject([
    { id: first.studentId, classLabel: 'Class 5', sectionLabel: 'ROSE', rollNo: '41' },
  ])
  const parent = (await vidya.get(`/parents/${first.parentId}`)).data
  // `create_parent_account` was set, so the parent must have a user profile.
  expect(parent).toMatchObject({ email: 'uma@post.example', userProfileId: expect.any(String) })
  expect(parent.links).toMatchObject([{ studentId: first.studentId, relationship: 'mother' }])
  expect((await vidya.get(path)).data).toMatchObject({ status: 'approved', convertedStudentId: first.studentId })
  // A rejection is possible only from review or verification, so an approval is final.
  expect(await vidya.post(`${path}/transition`, { status: 'rejected' })).toMatchObject({ status: 409 })
})

test('a candidate who has accepted becomes a teacher once', async () => {
  const body = {
    display_name: 'Arun Sen',
    department: 'General',
    teaching_scope: 'subject_teacher',
    portal_access_level: 'faculty_grading',
    status: 'active',
    phone: '9811122335',
    email: null,
    qualification: null,
    employee_id: null,
    date_of_birth: null,
  }
  const hire = ({ id }: Applicant) => vidya.post(`/careers/applications/${id}/convert-to-teacher`, body)
  expect(await hire(await applicant('careers', 'shortlisted'))).toMatchObject({ status: 409 })
  const accepted = await applicant('careers', 'offer_accepted')
  const { teacher } = (await hire(accepted)).data
  // No employee number was sent, so the next free one in the `EMP-` series is expected.
  expect(teacher.employeeId).toMatch(/^EMP-\d{3}$/)
  // Hiring again returns the same teacher.
  expect((await hire(accepted)).data.teacher.id).toBe(teacher.id)
})
