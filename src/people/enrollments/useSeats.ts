import type { Uuid } from '../../core/api/wireTypes.ts'
import { type EnrollmentDto, useEnrollmentsListQuery } from '../../data/academics/enrollments.ts'

const NOBODY: EnrollmentDto[] = []

/** The enrollments of an academic year, for `rollNoRefusal`. Empty while loading. */
export function useSeats(instituteId: Uuid, academicYearId: Uuid | undefined): readonly EnrollmentDto[] {
  const { data } = useEnrollmentsListQuery(instituteId, { academicYearId }, Boolean(academicYearId))
  return data?.items ?? NOBODY
}
