import type { Uuid } from '../../core/api/wireTypes.ts'
import { useEnrollmentsListQuery } from '../../data/enrollments.ts'
import { nextRollNumber } from './roster.ts'

/** The next free roll number of a section; "" until it is known. */
export function useNextRollNumber(instituteId: Uuid, academicYearId: Uuid, sectionId: Uuid): string {
  const isChosen = academicYearId !== '' && sectionId !== ''
  const { data, isPlaceholderData } = useEnrollmentsListQuery(instituteId, { academicYearId, sectionId }, isChosen)
  return data && !isPlaceholderData ? nextRollNumber(data.items, sectionId) : ''
}
