import { expect, test } from 'vitest'
import { type AdmissionPayload, admissionApplicationDtoToDetailItem } from '../../data/admissions/admissions.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { appliedClass, conversionForm } from './conversionForm.ts'

const classOptions = ['Nursery', 'Class 1', 'Class 5', 'Class 10', 'Class 12'].map(
  (label) => ({ value: label, label, sections: [{ value: `${label} A` }] }) as ClassOption,
)

test.each([
  ['Class 5', 'Class 5'],
  ['Grade  10', 'Class 10'],
  ['10', 'Class 10'],
  ['Class 10 Science', 'Class 10'],
  ['Class 12-B', 'Class 12'],
  ['nursery (morning)', 'Nursery'],
  ['Class 11', 'Nursery'],
  ['—', 'Nursery'],
])('an application for "%s" is placed in %s', (grade, label) => {
  expect(appliedClass(grade, classOptions)?.label).toBe(label)
})

test.each([
  ['2nd Year', 'BiPC 2nd Year'],
  ['MPC', 'MPC 1st Year'],
  ['MPC · 2nd Year', 'MPC 2nd Year'],
  ['mpc second year', 'MPC 2nd Year'],
  ['B.Com Second Year', 'BiPC 2nd Year'],
  ['B Com', 'B.Com First Year'],
  ['Law', 'B.Com First Year'],
])('at a college, an application for "%s" is placed in %s', (grade, label) => {
  const names = ['B.Com First Year', 'BiPC 1st Year', 'BiPC 2nd Year', 'MPC 1st Year', 'MPC 2nd Year']
  expect(
    appliedClass(
      grade,
      names.map((name) => ({ label: name }) as ClassOption),
    )?.label,
  ).toBe(label)
})

const formOf = (payload: AdmissionPayload) =>
  conversionForm(
    admissionApplicationDtoToDetailItem({
      id: '7d0f3a52-1111-4aaa-8bbb-2b7c6d5e4f30',
      instituteId: '7d0f3a52-2222-4aaa-8bbb-2b7c6d5e4f30',
      programId: null,
      status: 'approved',
      studentDisplayName: 'Asha',
      submittedAt: null,
      createdAt: '2026-03-05T06:30:00.000Z',
      convertedStudentId: null,
      decisionNote: null,
      payload,
    }),
    classOptions,
  )

test('the form begins with what the family wrote', () => {
  const form = formOf({
    grade: 'Grade 5',
    student: { name: ' Asha  Devi Rao', gender: 'Prefer not to say', dateOfBirth: '15/06/2016' },
    parent: { mobile: '+91 98450 12345', email: 'Rao@Post.example' },
    address: { address: '4 Lake Road', city: 'Ashapur', country: 'India' },
  })
  expect(form).toMatchObject({
    firstName: 'Asha',
    surname: 'Devi Rao',
    className: 'Class 5',
    section: 'Class 5 A',
    gender: 'prefer_not_to_say',
    dateOfBirth: '2016-06-15',
    parentPhone: '9845012345',
    parentEmail: 'rao@post.example',
    address: '4 Lake Road, Ashapur, India',
  })
  expect(formOf({})).toMatchObject({ firstName: 'Asha', surname: '', className: 'Nursery', gender: '' })
})

test.each([
  [{ guardianName: 'ravi rao', fatherName: 'Ravi Rao', motherName: 'Mina Rao' }, 'ravi rao', 'father'],
  [{ guardianName: 'Lata Joshi', fatherName: 'Ravi Rao' }, 'Lata Joshi', 'guardian'],
  [{ fatherName: 'Ravi Rao', motherName: 'Mina Rao' }, 'Ravi Rao', 'father'],
  [{ motherName: 'Mina Rao' }, 'Mina Rao', 'mother'],
  [{}, '', 'guardian'],
])('of %o, the parent is "%s", the %s', (parent, parentName, parentRelationship) => {
  expect(formOf({ parent })).toMatchObject({ parentName, parentRelationship })
})
