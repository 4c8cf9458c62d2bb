import { useMemo } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useAdminQuery } from '../core/query/useAdminQuery.ts'
import { type AcademicYearListItem, isYearOver } from './academicYears.ts'
import { byId } from './byId.ts'
import { useCatalogClassesQuery } from './classes.ts'
import { enrollmentDtosToListItems, enrollmentsQuery } from './enrollments.ts'
import { inClassesOf, toFeeStudentRows } from './feeStudents.ts'
import { useStudentsListQuery } from './students.ts'

export type FeeYear = Pick<AcademicYearListItem, 'id' | 'status'>

/** Who pays the fees of a year. Once it is over, only its enrollments know who was in which class. */
export function useFeeStudents(instituteId: Uuid | null, year: FeeYear | undefined) {
  const isOver = year !== undefined && isYearOver(year)
  const students = useStudentsListQuery(instituteId)
  const catalogue = useCatalogClassesQuery(instituteId)
  const enrollments = useAdminQuery({
    ...enrollmentsQuery(instituteId, { academicYearId: year?.id }, isOver),
    // Nobody should be billed by the class of another year meanwhile.
    placeholderData: undefined,
  })
  const needed = isOver ? [students, catalogue, enrollments] : [students]

  const data = useMemo(() => {
    if (!students.data) return undefined
    const { status, items } = students.data
    if (!isOver) return { status, items: toFeeStudentRows(items) }
    if (!catalogue.data || !enrollments.data) return undefined
    const { classes, sections } = catalogue.data
    const lookups = { classesById: byId(classes), sectionsById: byId(sections) }
    const places = enrollmentDtosToListItems(enrollments.data.items, lookups)
    return { status, items: toFeeStudentRows(inClassesOf(places, items)) }
  }, [students.data, catalogue.data, enrollments.data, isOver])

  return {
    data,
    error: needed.find((query) => query.data === undefined && query.error)?.error ?? null,
    refetch: () => needed.forEach((query) => query.isError && void query.refetch()),
  }
}
