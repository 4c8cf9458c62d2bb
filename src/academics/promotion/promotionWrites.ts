import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { EnrollmentDto, EnrollmentStatus } from '../../data/academics/enrollments.ts'
import type { PromotionAction, PromotionItem } from './promotionPlan.ts'

/** The status of the old enrollment after each action. */
const STATUS_AFTER: Record<PromotionAction, EnrollmentStatus> = {
  promote: 'completed',
  repeat: 'completed',
  hold: 'active',
  transfer: 'transferred',
  dropout: 'dropped_out',
  graduate: 'graduated',
}

interface Promotion {
  instituteId: Uuid
  sourceAcademicYearId: Uuid
  targetAcademicYearId: Uuid
  items: PromotionItem[]
}

/** Applies the whole batch, or nothing if any item is refused. */
export async function promoteEnrollments(promotion: Promotion, client = getAdminApiClient()) {
  const body = toWire({
    instituteId: requireUuid(promotion.instituteId, 'institute_id'),
    sourceAcademicYearId: promotion.sourceAcademicYearId.trim(),
    targetAcademicYearId: promotion.targetAcademicYearId.trim(),
    items: promotion.items.map(({ enrollmentId, targetClassId, targetSectionId, rollNo, action }) =>
      toWire({ enrollmentId, targetClassId, targetSectionId, rollNo, action }),
    ),
  })
  // Safe to send again although it adds enrollments: the service does not promote an enrollment that has ended.
  const expectedFields = Object.fromEntries(
    promotion.items.map(({ enrollmentId, action }) => [enrollmentId, { status: STATUS_AFTER[action] }]),
  )
  const path = '/api/v1/enrollments/promote'
  const answer = await client.post<{ items?: EnrollmentDto[] } | null>(path, body, { expectedFields: expectedFields })
  return answer?.items ?? []
}
