import { expect, test } from 'vitest'
import { classLabelOptions, filterPickerStudents, type PickerStudent, sectionLabelOptions } from './pickerStudents.ts'

const student = (name: string, classLabel: string | null, sectionLabel: string | null): PickerStudent => ({
  id: name,
  name,
  classLabel,
  sectionLabel,
  grade: [classLabel, sectionLabel].filter(Boolean).join('-') || '—',
  admissionNumber: `NE-${name.length}`,
  rollNo: null,
})

const students = [
  student('Asha Rao', 'IX', 'B'),
  student('Bina', 'ix', 'b'),
  student('Chitra', 'IX', 'A'),
  student('Dev', '10', 'B'),
  student('Esha', '9', null),
  student('Farid', null, null),
]

test.each([
  ['everybody', '', '', '', 'Asha Rao, Bina, Chitra, Dev, Esha, Farid'],
  ['a class', 'IX', '', '', 'Asha Rao, Bina, Chitra'],
  ['a section', 'IX', 'B', '', 'Asha Rao, Bina'],
  ['a name in any order', '', '', 'rao asha', 'Asha Rao'],
  ['a number within a class', 'IX', '', 'ne-4', 'Bina'],
])('finds %s', (_, classLabel, sectionLabel, query, names) => {
  const found = filterPickerStudents(students, { classLabel, sectionLabel, query })
  expect(found.map(({ name }) => name).join(', ')).toBe(names)
})

test('offers the classes as people count, and the sections of the chosen one', () => {
  expect(classLabelOptions(students.filter(({ classLabel }) => classLabel !== 'ix'))).toEqual(['9', 'IX', '10'])
  expect(sectionLabelOptions(students, '10')).toEqual(['B'])
})
