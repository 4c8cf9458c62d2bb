import { useNavigate } from '@tanstack/react-router'
import { type FeeStudentRow, listFeeStudentClassKeys, listFeeStudentSections } from '../../data/fees/feeStudents.ts'
import { addressWithFilters, useAddressFilters } from '../../shell/search/useAddressFilters.ts'

const FILTERS = { class: '', section: '', student: '' }

const oneOf = (choices: string[], wanted: string) => (choices.includes(wanted) ? wanted : (choices[0] ?? ''))

/** The section and student selected at the fee counter. */
export function useCounterPlace(students: FeeStudentRow[]) {
  const { filters } = useAddressFilters(FILTERS)
  const navigate = useNavigate()
  const student = students.find(({ id }) => id === filters.student)
  const classKeys = listFeeStudentClassKeys(students)
  const classKey = student?.classKey ?? oneOf(classKeys, filters.class)
  const sections = listFeeStudentSections(students, classKey)
  const section = student?.section ?? oneOf(sections, filters.section)

  // Navigates instead of changing a filter, so that unsaved forms can ask first and the back button returns to the
  // previous student.
  const goTo = (place: Partial<typeof FILTERS>) =>
    void navigate({
      to: '.',
      search: ((address: object) => addressWithFilters({ ...address }, { ...FILTERS, ...place }, FILTERS)) as never,
      resetScroll: false,
    })

  return { student, classKeys, classKey, sections, section, goTo }
}

export type CounterPlace = ReturnType<typeof useCounterPlace>
