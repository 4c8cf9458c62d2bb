import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { rememberLast } from '../../core/storage/rememberLast.ts'
import type { AcademicYearListItem } from '../academics/academicYears.ts'
import { type EnrollmentDto, endedEnrollmentsQuery, enrollmentsQuery } from '../academics/enrollments.ts'
import { byId } from '../byId.ts'
import { useCatalogClassesQuery } from '../classes/classes.ts'
import { nameOrCode } from '../entityLabel.ts'
import type { AdminListResult } from '../loading.ts'
import { type StudentListItem, useStudentsListQuery } from '../people/students.ts'
import { inClassesOf, toFeeStudentRows } from './feeStudents.ts'

export type FeeYear = Pick<AcademicYearListItem, 'id' | 'status'>

const joinStudents = rememberLast(
  (
    year: FeeYear | undefined,
    students: AdminListResult<StudentListItem> | undefined,
    catalogue: ReturnType<typeof useCatalogClassesQuery>['data'],
    enrollments: AdminListResult<EnrollmentDto> | undefined,
  ) => {
    if (!year || !students || !catalogue || !enrollments) return undefined
    const [classes, sections] = [byId(catalogue.classes), byId(catalogue.sections)]
    // Use the same class names as student records, so that students who have moved on are grouped with the others.
    const places = enrollments.items.map((place) => ({
      ...place,
      classLabel: nameOrCode(classes.get(place.classId)),
      sectionLabel: nameOrCode(sections.get(place.sectionId)),
    }))
    return { status: students.status, items: toFeeStudentRows(inClassesOf(year, places, students.items)) }
  },
)

/** Who pays the fees of a year: everybody who was in one of its classes, also those who have moved on. */
export function useFeeStudents(instituteId: Uuid | null, year: FeeYear | undefined) {
  const students = useStudentsListQuery(instituteId)
  const catalogue = useCatalogClassesQuery(instituteId)
  const enrollments = useAdminQuery({
    ...(year?.status === 'active'
      ? endedEnrollmentsQuery(instituteId, year.id)
      : enrollmentsQuery(instituteId, { academicYearId: year?.id }, year !== undefined)),
    // Do not bill students by their class of another year while loading.
    placeholderData: undefined,
  })

  const data = joinStudents(year, students.data, catalogue.data, enrollments.data)

  const needed = [students, catalogue, enrollments]
  return {
    data,
    error: needed.find((query) => query.data === undefined && query.error)?.error ?? null,
    refetch: () => needed.forEach((query) => query.isError && void query.refetch()),
  }
}
