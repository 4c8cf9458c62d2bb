import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { enrollmentsQuery } from '../../data/academics/enrollments.ts'
import { chooseYear } from '../../people/enrollments/roster.ts'
import { waitsForNextYear, yearBefore } from './yearOrder.ts'

/**
 * The year whose students are to be promoted or graduated. Many schools activate the next year first; then it is the
 * previous one, until all its classes have moved on. Undefined while loading.
 */
export function useEndingYear(instituteId: Uuid | null, years: AcademicYearListItem[]) {
  // Fixed for the whole visit, so that the list does not switch to the next year's students after the last batch.
  const [yearId, setYearId] = useState<Uuid>()
  const active = chooseYear(years)
  const previous = yearBefore(years, active)
  const studentsOf = (academicYearId: Uuid | undefined) => ({
    ...enrollmentsQuery(instituteId, { academicYearId, status: 'active' }, !yearId && Boolean(previous)),
    staleTime: BUSY_FRESH_MS,
    placeholderData: undefined,
  })
  const waiting = useAdminQuery(studentsOf(previous?.id))
  const arrived = useAdminQuery(studentsOf(active?.id))
  const isKnown = !previous || [waiting, arrived].every(({ data, isError }) => data !== undefined || isError)
  const isWaiting = waitsForNextYear(waiting.data?.items ?? [], arrived.data?.items ?? [])
  const ending = isWaiting ? previous : active
  if (!yearId && isKnown && ending) setYearId(ending.id)
  return years.find(({ id }) => id === yearId)
}
