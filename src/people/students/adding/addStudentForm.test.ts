import { expect, test } from 'vitest'
import type { ClassOption } from '../../../data/classes/classOptions.ts'
import { type AddStudentForm, BLANK_STUDENT_FORM, siblingForm, studentErrors, withPlace } from './addStudentForm.ts'

const level = (value: string, ...sections: string[]) =>
  ({ value, sections: sections.map((section) => ({ value: section })) }) as ClassOption
const classes = [level('nursery'), level('one', 'one-a', 'one-b'), level('two', 'two-a')]

test.each([
  ['nothing yet: the first class with a section', classes, '', '', 'one', 'one-a'],
  ['a place that exists', classes, 'one', 'one-b', 'one', 'one-b'],
  ['another class, with the section of the one before', classes, 'two', 'one-b', 'two', 'two-a'],
  ['a class without sections', classes, 'nursery', 'one-b', 'nursery', ''],
  ['a class that is gone', classes, 'three', 'three-a', 'one', 'one-a'],
  ['an institute without classes', [], '', '', '', ''],
])('the place of a new student after %s', (_, options, className, section, ...place) => {
  const form = withPlace({ ...BLANK_STUDENT_FORM, className, section }, options)
  expect([form.className, form.section]).toEqual(place)
})

const filled = {
  firstName: 'Asha',
  surname: 'Rao',
  className: 'one',
  section: 'one-a',
  gender: 'female' as const,
  dateOfBirth: '',
  admissionNumber: '',
  rollNo: '7',
  parentName: 'Mira Rao',
  parentPhone: '9845012345',
  address: '4 Temple Road',
}

test("a new student needs only a name, a class and a parent's contact details", () => {
  const wrong = (form: AddStudentForm) => Object.values(studentErrors(form)).filter(Boolean)
  expect(wrong(filled)).toEqual([])
  expect(wrong({ ...filled, surname: ' ', section: '', parentPhone: '98450', gender: '' })).toEqual([
    'Surname is required.',
    'Section is required.',
    'Gender is required.',
    'Parent phone must contain exactly 10 digits.',
  ])
})

test("the form for a sibling keeps the parent's details only", () => {
  const { parentName, parentPhone, address } = filled
  expect(siblingForm(filled)).toEqual({ ...BLANK_STUDENT_FORM, parentName, parentPhone, address })
})
