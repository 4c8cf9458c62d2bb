import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import type { AcademicYearListItem } from '../../data/academicYears.ts'
import { enrollmentsQuery } from '../../data/enrollments.ts'
import { chooseYear } from '../../people/enrollments/roster.ts'
import { waitsForNextYear, yearBefore } from './yearOrder.ts'

/**
 * The year whose students move on. Many schools make the next year active first: then it is the one before, for as long
 * as a class waits in it. Undefined until that is known.
 */
export function useEndingYear(instituteId: Uuid | null, years: AcademicYearListItem[]) {
  // Kept for the whole visit: after the last batch, the students of the next year must not stand in its place.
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
