import { useMemo } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { listViewOfQuery } from '../../core/listState.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { useCatalogYearsQuery } from '../../data/academicYears.ts'
import { byId } from '../../data/byId.ts'
import { useCatalogClassesQuery } from '../../data/classes.ts'
import { type EnrollmentListItem, enrollmentDtosToListItems, enrollmentsQuery } from '../../data/enrollments.ts'
import { chooseYear } from '../../people/enrollments/roster.ts'
import { classesOfYear, type YearClasses } from './yearClasses.ts'

const NO_CLASSES: YearClasses = { classes: [], sections: [] }
const NOBODY = { data: { status: 'empty' as const, items: [] as EnrollmentListItem[] }, error: null }

/** Who is enrolled in a year at this moment: in the wanted one, else in the active one. */
export function useYearRoster(wantedYearId: string) {
  const institute = useInstituteContext()
  const yearsQuery = useCatalogYearsQuery(institute.activeInstituteId)
  const classesQuery = useCatalogClassesQuery(institute.activeInstituteId)
  const year = chooseYear(yearsQuery.data ?? [], wantedYearId)
  const rosterQuery = useAdminQuery({
    ...enrollmentsQuery(institute.activeInstituteId, { academicYearId: year?.id, status: 'active' }, Boolean(year)),
    // Whole classes are moved by this list: what a colleague has done this morning must be in it.
    staleTime: BUSY_FRESH_MS,
    // Nobody of another year may be ticked meanwhile.
    placeholderData: undefined,
  })

  const missing = [yearsQuery, classesQuery].find(({ data }) => data === undefined)
  const view = listViewOfQuery(
    institute,
    missing ? { data: undefined, error: missing.error } : year ? rosterQuery : NOBODY,
  )
  const catalogue = classesQuery.data ?? NO_CLASSES
  const items = useMemo(() => {
    const lookups = { sectionsById: byId(catalogue.sections), classesById: byId(catalogue.classes) }
    return enrollmentDtosToListItems(view.items, lookups)
  }, [view.items, catalogue])

  return {
    years: yearsQuery.data ?? [],
    year,
    /** The classes of all years. */
    catalogue,
    classes: useMemo(() => classesOfYear(catalogue, year?.id), [catalogue, year?.id]),
    list: { ...view, items },
    retry: () => [yearsQuery, classesQuery, rosterQuery].forEach((query) => query.isError && void query.refetch()),
  }
}

export type YearRoster = ReturnType<typeof useYearRoster>
