import { getServiceClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { type EnrollmentDto, listEnrollments } from '../../data/academics/enrollments.ts'

interface Batch {
  instituteId: Uuid
  academicYearId: Uuid
  enrollmentIds: Uuid[]
}

/** Shown with a batch in the offline queue. */
export const MUST_BE_CHECKED = 'must be checked: students changed by others are left out'

/**
 * Returns the enrollments of a batch that are still active, because the user may have decided from an old list. Also
 * returns those that already have the wanted result according to `isDone`, because the batch may be sent a second time
 * after a lost response.
 */
export async function readOpenEnrollments(
  { instituteId, academicYearId, enrollmentIds }: Batch,
  isDone: (enrollment: EnrollmentDto) => boolean,
): Promise<EnrollmentDto[]> {
  const wanted = new Set(enrollmentIds)
  const ofYear = await listEnrollments({ instituteId, academicYearId }, getServiceClient())
  const open = ofYear.filter(
    (enrollment) => wanted.has(enrollment.id) && (enrollment.status === 'active' || isDone(enrollment)),
  )
  if (open.length === 0) throw new Error('Nothing was changed: others have already changed these students meanwhile')
  return open
}

/** The end of a batch's success message: how many students were left out, or "" if none. */
export const leftOutText = (asked: number, done: number) =>
  asked > done ? ` · ${formatNumber(asked - done)} left out, because of earlier changes` : ''
