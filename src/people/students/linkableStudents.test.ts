import { expect, test } from 'vitest'
import { findOptions } from '../../shell/kit/fields/searchOptions.ts'
import { studentOptions } from './linkableStudents.ts'

const student = (id: string, name: string, grade: string, admissionNumber: string | null) =>
  ({ id, name, grade, admissionNumber, rollNo: '7' }) as Parameters<typeof studentOptions>[0][number]
const students = [student('1', 'Tara Bose', 'Class 10-A', 'ADM-1'), student('2', 'Asha Rao', 'Class 5-B', null)]

test.each([
  ['everybody by name', '', [], ['2', '1']],
  ['a class', 'CLASS 10-a', [], ['1']],
  ['a name and its class', 'asha rao class 5', [], ['2']],
  ['nobody who is excluded', 'tara', ['1'], []],
])('the picker offers %s', (_, search, excluded, ids) => {
  expect(findOptions(studentOptions(students, excluded), search).map(({ value }) => value)).toEqual(ids)
})
