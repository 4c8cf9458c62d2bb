import { useCallback, useDeferredValue } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import {
  type EnrollmentDto,
  enrollmentDtosToListItems,
  useEnrollmentsListQuery,
} from '../../data/academics/enrollments.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { useStudentsListQuery } from '../../data/people/students.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { withProfiles } from '../students/otherStatus.ts'
import { chooseYear, openPlaces, placeChoices, searchRoster } from './roster.ts'
import { type RosterPageFilters, requestedEnrollments } from './rosterFilters.ts'

/** The enrollments of one academic year that pass the filters, and the years and classes to choose from. */
export function useRoster(instituteId: Uuid | null, filters: RosterPageFilters) {
  const { data: years, isPending: isWaitingForYears } = useCatalogYearsQuery(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const year = chooseYear(years ?? [], filters.academicYearId)
  // Use the year from the URL while the years are still loading.
  const yearId = years ? year?.id : filters.academicYearId || undefined
  const query = useEnrollmentsListQuery(
    instituteId,
    { academicYearId: yearId, ...requestedEnrollments(filters) },
    // Without a year, the response would contain the rosters of all years.
    yearId !== undefined || !isWaitingForYears,
  )
  // Loaded after the roster: the profiles only mark students whose profile contradicts the enrollment.
  const { data: students } = useStudentsListQuery(instituteId, {}, query.isSuccess)
  // Deferred, so that typing stays fast while the list updates.
  const search = useDeferredValue(filters.q)
  const found = useCallback(
    (rows: EnrollmentDto[]) =>
      withProfiles(searchRoster(enrollmentDtosToListItems(rows, catalogue), search), students?.items),
    [catalogue, search, students],
  )
  return {
    years: years ?? [],
    year,
    yearId,
    catalogue,
    /** Sections that accept students, limited to the filtered class. */
    sections: placeChoices(openPlaces(catalogue), yearId, filters.classId),
    list: useListRows(query, found),
  }
}

export type Roster = ReturnType<typeof useRoster>
