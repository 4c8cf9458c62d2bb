import { useCallback, useDeferredValue } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academicYears.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes.ts'
import { type EnrollmentDto, enrollmentDtosToListItems, useEnrollmentsListQuery } from '../../data/enrollments.ts'
import { useStudentsListQuery } from '../../data/students.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { withProfiles } from '../students/otherStatus.ts'
import { chooseYear, openPlaces, placeChoices, searchRoster } from './roster.ts'
import { type RosterPageFilters, requestedEnrollments } from './rosterFilters.ts'

/** The enrollments of one academic year that pass the filters, and the years and classes to choose from. */
export function useRoster(instituteId: Uuid | null, filters: RosterPageFilters) {
  const { data: years, isPending: isWaitingForYears } = useCatalogYearsQuery(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const year = chooseYear(years ?? [], filters.academicYearId)
  // The address may know the year before the years are there.
  const yearId = years ? year?.id : filters.academicYearId || undefined
  const query = useEnrollmentsListQuery(
    instituteId,
    { academicYearId: yearId, ...requestedEnrollments(filters) },
    // Without a year the answer would hold the rosters of all years.
    yearId !== undefined || !isWaitingForYears,
  )
  // Nobody waits for the profiles: they only name who has left by them.
  const { data: students } = useStudentsListQuery(instituteId, {}, query.isSuccess)
  // The letter appears first, and the list follows.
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
    /** Where students can go, as far as the filters leave a choice. */
    sections: placeChoices(openPlaces(catalogue), yearId, filters.classId),
    list: useListRows(query, found),
  }
}

export type Roster = ReturnType<typeof useRoster>
