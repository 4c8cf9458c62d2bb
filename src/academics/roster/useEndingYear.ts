import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { enrollmentsQuery } from '../../data/academics/enrollments.ts'
import { chooseYear } from '../../people/enrollments/roster.ts'
import { useToday } from '../../shell/useClock.ts'
import { yearToClear } from './yearOrder.ts'

/**
 * The year whose students are to be promoted or graduated. Many schools activate the next year first; then it is the
 * previous year, until all of its students have been moved. Undefined while loading.
 */
export function useEndingYear(instituteId: Uuid | null, years: AcademicYearListItem[]) {
  // Fixed for the whole visit, so that the list does not switch to the next year's students after the last batch.
  const [yearId, setYearId] = useState<Uuid>()
  const active = chooseYear(years)
  const previous = yearToClear(years, active, useToday())
  const { data, isError, isFetching } = useAdminQuery({
    ...enrollmentsQuery(instituteId, { academicYearId: previous?.id, status: 'active' }, !yearId && Boolean(previous)),
    // Cached rows could be older than a colleague's change, and the wrong year would be offered.
    staleTime: 0,
    placeholderData: undefined,
  })
  const isKnown = !previous || (!isFetching && (data !== undefined || isError))
  // If the request failed, choose the previous year, whose page then shows the error.
  const ending = previous && data?.items.length !== 0 ? previous : active
  if (!yearId && isKnown && ending) setYearId(ending.id)
  return years.find(({ id }) => id === yearId)
}
