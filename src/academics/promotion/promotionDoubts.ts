import { formatNumber } from '../../core/format/numbers.ts'
import { groupBy } from '../../data/byId.ts'
import type { ClassRecords } from '../../data/classes.ts'
import type { EnrollmentDto } from '../../data/enrollments.ts'
import { placeChoices } from '../../people/enrollments/roster.ts'
import { stepOf } from '../roster/yearClasses.ts'
import { type PromotionRow, promotionSummary } from './promotionPlan.ts'

interface Promotion {
  rows: PromotionRow[]
  source: ClassRecords
  target: ClassRecords
  /** Who is in the target year already. */
  placed: readonly Pick<EnrollmentDto, 'sectionId'>[]
}

/** What is most often a target forgotten for a whole class, and cannot be taken back at once. */
export function promotionDoubts(promotion: Promotion): string[] {
  const misplaced = misplacedOf(promotion)
  const crowded = crowdedSections(promotion)
  return [
    ...(misplaced.length > 0
      ? [`Not the next class, or not the same for repeaters: ${promotionSummary(misplaced, promotion.target)}.`]
      : []),
    ...(crowded.length > 0 ? [`More students than places: ${crowded.join(', ')}.`] : []),
  ]
}

function misplacedOf({ rows, source, target }: Promotion) {
  const steps = new Map([...source.classes, ...target.classes].map((level) => [level.id, stepOf(level)]))
  return rows.filter(({ action, enrollment, place }) => {
    const from = steps.get(enrollment.classId)
    const to = place && steps.get(place.classId)
    // The classes before Class 1 follow each other in no order that is known.
    if (from === undefined || to === undefined || to === null || (from === 0 && to === 0)) return false
    return to !== from + (action === 'promote' ? 1 : 0)
  })
}

/** "Class 11 · A (90 for 50)" */
function crowdedSections({ rows, target, placed }: Promotion) {
  const arriving = groupBy(
    rows.flatMap(({ place }) => place ?? []),
    ({ sectionId }) => sectionId,
  )
  const present = groupBy(placed, ({ sectionId }) => sectionId)
  const labels = new Map(placeChoices(target).map(({ value, label }) => [value, label]))
  return target.sections.flatMap(({ id, capacity }) => {
    const count = (arriving.get(id)?.length ?? 0) + (present.get(id)?.length ?? 0)
    return arriving.has(id) && capacity && count > capacity
      ? `${labels.get(id)} (${formatNumber(count)} for ${capacity})`
      : []
  })
}
