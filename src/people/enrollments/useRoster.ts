import { useDeferredValue, useMemo } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { listViewOfQuery, loadedCountText } from '../../core/listState.ts'
import { useCatalogYearsQuery } from '../../data/academicYears.ts'
import { byId } from '../../data/byId.ts'
import { useCatalogClassesQuery } from '../../data/classes.ts'
import { enrollmentDtosToListItems, useEnrollmentsListQuery } from '../../data/enrollments.ts'
import { chooseYear, searchRoster, sectionChoices } from './roster.ts'
import { type RosterPageFilters, requestedEnrollments } from './rosterFilters.ts'

const NO_CATALOGUE = { classes: [], sections: [] }

/** The enrollments of one academic year that pass the filters, and the years and classes to choose from. */
export function useRoster(filters: RosterPageFilters) {
  const institute = useInstituteContext()
  const { data: years, isPending: isWaitingForYears } = useCatalogYearsQuery(institute.activeInstituteId)
  const { data: catalogue = NO_CATALOGUE } = useCatalogClassesQuery(institute.activeInstituteId)
  const year = chooseYear(years ?? [], filters.academicYearId)
  // The address may know the year before the years are there.
  const yearId = years ? year?.id : filters.academicYearId || undefined
  const query = useEnrollmentsListQuery(
    institute.activeInstituteId,
    { academicYearId: yearId, ...requestedEnrollments(filters) },
    // Without a year the answer would hold the rosters of all years.
    yearId !== undefined || !isWaitingForYears,
  )

  const view = listViewOfQuery(institute, query)
  // The same rows as long as nothing changes: a letter in the search then draws only what it finds anew.
  const rows = useMemo(() => {
    const lookups = { sectionsById: byId(catalogue.sections), classesById: byId(catalogue.classes) }
    return enrollmentDtosToListItems(view.items, lookups)
  }, [view.items, catalogue])
  // The letter appears first, and the list follows.
  const search = useDeferredValue(filters.q)
  const items = useMemo(() => searchRoster(rows, search), [rows, search])
  const status = view.status === 'ready' && items.length === 0 ? ('empty' as const) : view.status
  const list = { ...view, items, status }
  return {
    years: years ?? [],
    year,
    yearId,
    catalogue,
    /** Those that the filters leave to choose from. */
    sections: sectionChoices(catalogue, yearId, filters.classId),
    query,
    list,
    countText: loadedCountText(list, query),
  }
}

export type Roster = ReturnType<typeof useRoster>
