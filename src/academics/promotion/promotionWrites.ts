import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { EnrollmentDto } from '../../data/enrollments.ts'
import type { PromotionItem } from './promotionPlan.ts'

interface Promotion {
  instituteId: Uuid
  sourceAcademicYearId: Uuid
  targetAcademicYearId: Uuid
  items: PromotionItem[]
}

/** Applies the whole batch or, if anything in it is refused, nothing of it. */
export async function promoteEnrollments(promotion: Promotion, client = getAdminApiClient()) {
  const answer = await client.post<{ items?: EnrollmentDto[] } | null>('/api/v1/enrollments/promote', {
    institute_id: requireUuid(promotion.instituteId, 'institute_id'),
    source_academic_year_id: promotion.sourceAcademicYearId.trim(),
    target_academic_year_id: promotion.targetAcademicYearId.trim(),
    items: promotion.items.map((item) => ({
      enrollment_id: item.enrollmentId,
      target_class_id: item.targetClassId,
      target_section_id: item.targetSectionId,
      action: item.action,
    })),
  })
  return answer?.items ?? []
}
