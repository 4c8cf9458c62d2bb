import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import type { AcademicYearListItem, AcademicYearStatus } from '../../data/academics/academicYears.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import type { ClassRecords } from '../../data/classes/classes.ts'
import { classSectionLabel } from '../../data/classes/classSectionLabel.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'
import { type Place, placeIn } from '../roster/yearClasses.ts'

export type PromotionAction = 'promote' | 'repeat' | 'hold' | 'transfer' | 'dropout' | 'graduate'

/** The possible actions for a student at the end of a year. */
export const PROMOTION_ROW_ACTIONS: { value: PromotionAction; label: string }[] = [
  { value: 'promote', label: 'Promote' },
  { value: 'repeat', label: 'Repeat' },
  { value: 'hold', label: 'Hold' },
  { value: 'transfer', label: 'Transfer' },
  { value: 'dropout', label: 'Dropout' },
  { value: 'graduate', label: 'Graduate' },
]

const needsNextPlace = (action: PromotionAction) => action === 'promote' || action === 'repeat'

/** One student in the promotion request. */
export interface PromotionItem {
  enrollmentId: Uuid
  action: PromotionAction
  targetClassId?: Uuid
  targetSectionId?: Uuid
}

/** The user's choice for one student. */
export interface PromotionChoice {
  action?: PromotionAction
  place?: Place
}

export interface PromotionRow {
  /** The enrollment's id. */
  id: Uuid
  enrollment: EnrollmentListItem
  action: PromotionAction
  /** Null for students who are not enrolled in the next year. */
  place: Place | null
}

/** The action and target that the row shows. The same values are sent. */
export function promotionRow(
  enrollment: EnrollmentListItem,
  { action = 'promote', place }: PromotionChoice = {},
  target: ClassRecords,
  standard: Place,
): PromotionRow {
  return {
    id: enrollment.id,
    enrollment,
    action,
    place: needsNextPlace(action) ? placeIn(target, place, standard) : null,
  }
}

const FIRST_STEPS: Partial<Record<AcademicYearStatus, string>> = {
  active: ' Create them under Classes first.',
  upcoming: ' Activate it, create them under Classes, then come back to promote the students.',
}

/** Why students can't be promoted into the target year, and what to do first. */
export function targetRefusal(
  source: Pick<AcademicYearListItem, 'id'>,
  { id, label, status }: Pick<AcademicYearListItem, 'id' | 'label' | 'status'>,
  target: ClassRecords,
): string | null {
  if (id === source.id)
    return 'Choose a different year to promote students to, or create one under Academic Years first.'
  return target.sections.length > 0 ? null : `${label} has no classes.${FIRST_STEPS[status] ?? ''}`
}

export const lacksPlace = ({ place }: PromotionRow) => place !== null && !(place.classId && place.sectionId)

export const promotionItem = ({ enrollment, action, place }: PromotionRow): PromotionItem => ({
  enrollmentId: enrollment.id,
  action,
  ...(place && { targetClassId: place.classId, targetSectionId: place.sectionId }),
})

/** "Promote 40 to Class 6 · Sec A, Hold 2", in the order of the rows. */
export function promotionSummary(rows: PromotionRow[], target: ClassRecords): string {
  const classNames = new Map(target.classes.map((level) => [level.id, nameOrCode(level)]))
  const sectionNames = new Map(target.sections.map((section) => [section.id, codeOrName(section)]))
  const counts = new Map<string, number>()
  for (const { action, place } of rows) {
    const label = PROMOTION_ROW_ACTIONS.find(({ value }) => value === action)!.label
    const where =
      place && classSectionLabel(classNames.get(place.classId) ?? '', sectionNames.get(place.sectionId) ?? '')
    const deed = where ? `${label} # to ${where}` : `${label} #`
    counts.set(deed, (counts.get(deed) ?? 0) + 1)
  }
  return [...counts].map(([deed, count]) => deed.replace('#', formatNumber(count))).join(', ')
}
