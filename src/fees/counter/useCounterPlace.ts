import { useNavigate } from '@tanstack/react-router'
import { type FeeStudentRow, listFeeStudentClassKeys, listFeeStudentSections } from '../../data/feeStudents.ts'
import { addressWithFilters, useAddressFilters } from '../../shell/useAddressFilters.ts'

const FILTERS = { class: '', section: '', student: '' }

const oneOf = (choices: string[], wanted: string) => (choices.includes(wanted) ? wanted : (choices[0] ?? ''))

/** Where the fee counter stands: one section, and one of its students while somebody is served. */
export function useCounterPlace(students: FeeStudentRow[]) {
  const { filters } = useAddressFilters(FILTERS)
  const navigate = useNavigate()
  const student = students.find(({ id }) => id === filters.student)
  const classKeys = listFeeStudentClassKeys(students)
  const classKey = student?.classKey ?? oneOf(classKeys, filters.class)
  const sections = listFeeStudentSections(students, classKey)
  const section = student?.section ?? oneOf(sections, filters.section)

  // Unlike a filter, it takes forms off the page: they may ask first, and the way back leads to the student before.
  const goTo = (place: Partial<typeof FILTERS>) =>
    void navigate({
      to: '.',
      search: ((address: object) => addressWithFilters({ ...address }, { ...FILTERS, ...place }, FILTERS)) as never,
      resetScroll: false,
    })

  return { student, classKeys, classKey, sections, section, goTo }
}

export type CounterPlace = ReturnType<typeof useCounterPlace>
