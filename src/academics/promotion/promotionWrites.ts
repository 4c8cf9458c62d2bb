import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Completion } from '../../core/api/write.ts'
import { type EnrollmentDto, type EnrollmentStatus, listEnrollments } from '../../data/academics/enrollments.ts'
import { MUST_BE_CHECKED, readOpenEnrollments } from '../roster/openEnrollments.ts'
import { findsPlacedTwice, newRollNumbers, type PromotionAction, type PromotionItem } from './promotionPlan.ts'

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

const promotionBody = ({ items, ...years }: Promotion) => ({
  ...toWire(years),
  items: items.map(({ enrollmentId, targetClassId, targetSectionId, action }) =>
    toWire({ enrollmentId, targetClassId, targetSectionId, action }),
  ),
})

/** Applies the whole batch, or nothing if any item is refused. */
export async function promoteEnrollments(promotion: Promotion, client = getAdminApiClient()) {
  const body = promotionBody({
    instituteId: requireUuid(promotion.instituteId, 'institute_id'),
    sourceAcademicYearId: promotion.sourceAcademicYearId.trim(),
    targetAcademicYearId: promotion.targetAcademicYearId.trim(),
    items: promotion.items,
  })
  // The request can safely be sent again, although it adds enrollments: the service does not promote an enrollment that
  // has ended.
  const expectedFields = Object.fromEntries(
    promotion.items.map(({ enrollmentId, action }) => [enrollmentId, { status: STATUS_AFTER[action] }]),
  )
  const path = '/api/v1/enrollments/promote'
  const answer = await client.post<{ items?: EnrollmentDto[] } | null>(path, body, {
    expectedFields,
    complete: { withCurrentSeats },
    afterwards: MUST_BE_CHECKED,
  })
  return answer?.items ?? []
}

/**
 * Returns the promotion request without the students whom others have changed or placed meanwhile. Students whose roll
 * number is taken in the target section get a new one, because colleagues promote their classes into the same sections.
 */
export async function withCurrentSeats({ body }: Parameters<Completion>[0]) {
  const promotion = body as ReturnType<typeof promotionBody>
  const instituteId = promotion.institute_id
  const itemsById = new Map(promotion.items.map((item) => [item.enrollment_id, item]))
  const target = { instituteId, academicYearId: promotion.target_academic_year_id, status: 'active' }
  const placed = await listEnrollments(target, getServiceClient())
  const source = {
    instituteId,
    academicYearId: promotion.source_academic_year_id,
    enrollmentIds: [...itemsById.keys()],
  }
  const open = await readOpenEnrollments(source, ({ id, studentId, status }) => {
    const { action, target_section_id: sectionId } = itemsById.get(id)!
    const isPlaced = placed.some((seat) => seat.studentId === studentId && seat.sectionId === sectionId)
    return status === STATUS_AFTER[action] && (!sectionId || isPlaced)
  })
  const isPlacedTwice = findsPlacedTwice(placed)
  const rows = open
    .map((enrollment) => {
      const sectionId = itemsById.get(enrollment.id)!.target_section_id
      return { enrollment, place: sectionId && enrollment.status === 'active' ? { sectionId } : null }
    })
    .filter((row) => !isPlacedTwice(row))
  if (rows.length === 0) throw new Error('Nothing was changed: these students are already enrolled in the target year')
  const rollNumbers = newRollNumbers(rows, placed)
  const items = rows.map(({ enrollment: { id } }) => ({ ...itemsById.get(id)!, roll_no: rollNumbers.get(id) }))
  return { ...promotion, items }
}
