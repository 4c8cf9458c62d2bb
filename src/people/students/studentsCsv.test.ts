import { expect, test } from 'vitest'
import { type StudentDto, studentDtoToListItem } from '../../data/people/students.ts'
import { studentsCsv } from './studentsCsv.ts'

const HEADER =
  'id,first_name,surname,name,class,section,parent_name,parent_phone,address,gender,roll_no,admission_number,attendance,status\n'

test('students become lines that a spreadsheet reads back', () => {
  const student = studentDtoToListItem({
    id: 's1',
    firstName: 'Asha',
    surname: 'Rao',
    displayName: 'Rao, "Ash" Asha',
    classLabel: 'Class 10',
    sectionLabel: 'A',
    gender: 'female',
    status: 'active',
  } as StudentDto)
  expect(studentsCsv([student])).toBe(`${HEADER}s1,Asha,Rao,"Rao, ""Ash"" Asha",Class 10,A,,,,female,,,,active\n`)
  expect(studentsCsv([])).toBe(HEADER)
})
