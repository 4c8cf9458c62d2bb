import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { type EnrollmentDto, enrollmentDtosToListItems, enrollmentsQuery } from '../../data/academics/enrollments.ts'
import { classesOfYear, NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { useEndingYear } from './useEndingYear.ts'

const NOBODY = { data: { status: 'empty' as const, items: [] as EnrollmentDto[] }, error: null }

/** The active enrollments of the wanted year or, without one, of the year that is ending. */
export function useYearRoster(instituteId: Uuid | null, wantedYearId: string) {
  const yearsQuery = useCatalogYearsQuery(instituteId)
  const classesQuery = useCatalogClassesQuery(instituteId)
  const years = yearsQuery.data ?? []
  const endingYear = useEndingYear(instituteId, years)
  const year = years.find(({ id }) => id === wantedYearId) ?? endingYear
  const rosterQuery = useAdminQuery({
    ...enrollmentsQuery(instituteId, { academicYearId: year?.id, status: 'active' }, Boolean(year)),
    // Refetched often, because whole classes are promoted from this list and colleagues may have changed it.
    staleTime: BUSY_FRESH_MS,
    // Do not keep the previous year's rows while loading, because they could be ticked.
    placeholderData: undefined,
  })
  const catalogue = classesQuery.data ?? NO_CLASSES
  const missing = [yearsQuery, classesQuery].find(({ data }) => data === undefined)
  const { data, error } = missing ? { data: undefined, error: missing.error } : years.length > 0 ? rosterQuery : NOBODY

  return {
    years,
    year,
    /** The classes of all years. */
    catalogue,
    classes: useMemo(() => classesOfYear(catalogue, year?.id), [catalogue, year?.id]),
    students: useMemo(() => enrollmentDtosToListItems(data?.items ?? [], catalogue), [data, catalogue]),
    query: {
      data,
      error,
      isPlaceholderData: false,
      refetch: () => [yearsQuery, classesQuery, rosterQuery].forEach((query) => query.isError && void query.refetch()),
    },
  }
}
