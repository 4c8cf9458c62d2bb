/*
 * Checks which entries a typed text finds, and in which order. The people pass through the same
 * converters from service data to list item to search entry that the app uses, so the cases also
 * cover how labels, hints and search words are built. The table runs each text against one fixed
 * set of students and teachers.
 */
import { expect, test } from 'vitest'
import { type StudentDto, studentDtoToListItem } from '../../data/people/students.ts'
import { type TeacherDto, teacherDtoToListItem } from '../../data/people/teachers.ts'
import { studentItem, teacherItem } from './items.ts'
import { matchGroups } from './match.ts'

const student = (id: string, displayName: string, admissionNumber: string | null = null) =>
  studentItem(
    studentDtoToListItem({
      id,
      displayName,
      firstName: 'Ravi',
      surname: '',
      classLabel: '8-B',
      admissionNumber,
    } as StudentDto),
  )
const teacher = (displayName: string, employeeId: string | null) =>
  teacherItem(teacherDtoToListItem({ id: displayName, displayName, employeeId } as TeacherDto))

/**
 * The blank name of the last student makes the label fall back to the first name, "Ravi".
 */
const students = [
  student('3fa85f64-5717', 'Meera Anand'),
  student('99aa0000-0000', 'Anand Rao', 'NE-0799'),
  student('77bb0000-0000', ' '),
]
const teachers = [teacher('Sunil Rao', 'EMP-7'), teacher('Divya Iyer', null)]
const groups = [
  { heading: 'Students', items: students },
  { heading: 'Teachers', items: teachers },
]

// "sunl" is one edit away from "sunil" and is found, but "anil" needs two, and a word of four
// letters may have only one.
test.each([
  ['a name, those that begin with it first', 'ana', ['Meera Anand', 'Anand Rao']],
  ['a part of a name', 'nil', ['Sunil Rao']],
  ['words of different kinds', 'rao 8-b', ['Anand Rao']],
  ['a class, as the screen writes it', 'class 8 · b', ['Meera Anand', 'Anand Rao', 'Ravi']],
  ['a name with a class alone', 'anand 8', ['Meera Anand', 'Anand Rao']],
  ['the id that is shown', '3fa85f64', ['Meera Anand']],
  ['the first letters of a hidden id', '99aa', []],
  ['a whole id', '99AA0000-0000', ['Anand Rao']],
  ['an admission number', 'ne-0799', ['Anand Rao']],
  ['its figures alone', '0799', ['Anand Rao']],
  ['an employee id', 'emp-7', ['Sunil Rao']],
  ['a word for all of a kind', 'faculty', ['Sunil Rao', 'Divya Iyer']],
  ['nothing that occurs', 'xyz', []],
  ['a name with a different spelling', 'mira annand', ['Meera Anand']],
  ['one letter too few', 'sunl', ['Sunil Rao']],
  ['another name', 'anil rao', []],
])('%s', (_, text, labels) => {
  // Compares labels across the groups in order. Headings are left out, as they change when only
  // similar spellings are found.
  expect(matchGroups(groups, text).flatMap(({ items }) => items.map(({ label }) => label))).toEqual(labels)
})

test('students show their admission number, or else the start of their id', () => {
  // The indexes follow the order of `students` above.
  expect(students[1]).toMatchObject({ label: 'Anand Rao', hint: '8-B · NE-0799' })
  expect(students[2]).toMatchObject({ label: 'Ravi', hint: '8-B · 77bb0000' })
})
