import { csvText } from '../../core/files/csv.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import { downloadToDevice } from '../../shell/download.ts'

type Cell = (student: StudentListItem) => string | null

/**
 * The columns that readers of the file expect. The list has no parents, addresses or attendance, so those stay empty.
 */
const COLUMNS: Record<string, Cell> = {
  id: ({ id }) => id,
  first_name: ({ firstName }) => firstName,
  surname: ({ surname }) => surname,
  name: ({ name }) => name,
  class: ({ classLabel }) => classLabel,
  section: ({ sectionLabel }) => sectionLabel,
  parent_name: () => null,
  parent_phone: () => null,
  address: () => null,
  gender: ({ gender }) => gender,
  roll_no: ({ rollNo }) => rollNo,
  admission_number: ({ admissionNumber }) => admissionNumber,
  attendance: () => null,
  status: ({ status }) => status,
}

export function studentsCsv(students: readonly StudentListItem[]): string {
  const cells = Object.values(COLUMNS)
  return csvText([Object.keys(COLUMNS), ...students.map((student) => cells.map((cell) => cell(student)))])
}

export function exportStudentsCsv(students: readonly StudentListItem[]) {
  downloadToDevice({
    filename: 'students-directory.csv',
    text: studentsCsv(students),
    mimeType: 'text/csv;charset=utf-8',
  })
}
