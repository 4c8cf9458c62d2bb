import { searchFor } from '../../core/format/searchText.ts'
import { inClassOrder, stripClassLabelPrefix } from '../../data/classes/classNames.ts'
import { shortClassSectionLabel } from '../../data/classes/classSectionLabel.ts'
import type { StudentListItem } from '../../data/people/students.ts'

export type PickerStudent = Pick<
  StudentListItem,
  'id' | 'name' | 'grade' | 'classLabel' | 'sectionLabel' | 'admissionNumber' | 'rollNo'
>

export interface PickerFilters {
  /** Blank for all classes. Likewise, a blank `sectionLabel` means all sections. */
  classLabel: string
  sectionLabel: string
  query: string
}

const isSame = (label: string | null, wanted: string) => !wanted || label?.toLowerCase() === wanted.toLowerCase()

export function filterPickerStudents<Student extends PickerStudent>(
  students: readonly Student[],
  { classLabel, sectionLabel, query = '' }: Omit<PickerFilters, 'query'> & { query?: string },
): Student[] {
  const isFound = searchFor(query)
  return students.filter(
    (student) =>
      isSame(student.classLabel, classLabel) &&
      isSame(student.sectionLabel, sectionLabel) &&
      isFound([student.name, student.admissionNumber, student.rollNo, student.grade]),
  )
}

const distinct = (labels: (string | null)[]) =>
  [...new Set(labels.filter((label) => label !== null))].toSorted(inClassOrder)

export const classLabelOptions = (students: readonly PickerStudent[]) =>
  distinct(students.map(({ classLabel }) => classLabel))

export const sectionLabelOptions = (students: readonly PickerStudent[], classLabel: string) =>
  distinct(filterPickerStudents(students, { classLabel, sectionLabel: '' }).map(({ sectionLabel }) => sectionLabel))

/** "Select class 10-A" */
export function selectClassLabel({ classLabel, sectionLabel }: PickerFilters) {
  const place = shortClassSectionLabel(stripClassLabelPrefix(classLabel), sectionLabel)
  return `Select class ${place}`.trim()
}
