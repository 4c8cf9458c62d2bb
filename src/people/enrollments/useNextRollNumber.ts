import type { Uuid } from '../../core/api/wireTypes.ts'
import { useEnrollmentsListQuery } from '../../data/academics/enrollments.ts'
import { nextRollNumber } from './roster.ts'

/** The next free roll number of a section; "" until it is known. */
export function useNextRollNumber(instituteId: Uuid, academicYearId: Uuid, sectionId: Uuid): string {
  const isChosen = academicYearId !== '' && sectionId !== ''
  const filters = { academicYearId, sectionId }
  const { data, isFetching, isFetchedAfterMount } = useEnrollmentsListQuery(instituteId, filters, isChosen)
  // Cached rows may lack a student enrolled a moment ago, whose number would be suggested again.
  const isKnown = isFetchedAfterMount || !isFetching
  return data && isKnown ? nextRollNumber(data.items, sectionId) : ''
}
