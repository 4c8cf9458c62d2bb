import type { Uuid } from '../../core/api/wireTypes.ts'
import { useEnrollmentsListQuery } from '../../data/academics/enrollments.ts'
import type { Seat } from './roster.ts'

const NOBODY: Seat[] = []

/** The enrollments of an academic year, for `rollNoRefusal`. Empty while loading. */
export function useSeats(instituteId: Uuid, academicYearId: Uuid | undefined): readonly Seat[] {
  const { data } = useEnrollmentsListQuery(instituteId, { academicYearId }, Boolean(academicYearId))
  return data?.items ?? NOBODY
}
