import type { Uuid } from '../../core/api/wireTypes.ts'
import { useEnrollmentsListQuery } from '../../data/enrollments.ts'
import type { Seat } from './roster.ts'

const NOBODY: Seat[] = []

/** Who sits where in an academic year, for `rollNoRefusal`. Nobody until it is known. */
export function useSeats(instituteId: Uuid, academicYearId: Uuid | undefined): readonly Seat[] {
  const { data } = useEnrollmentsListQuery(instituteId, { academicYearId }, Boolean(academicYearId))
  return data?.items ?? NOBODY
}
