import type { Uuid } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import type { AcademicYearListItem, AcademicYearStatus } from '../../data/academics/academicYears.ts'
import type { EnrollmentDto, EnrollmentListItem } from '../../data/academics/enrollments.ts'
import type { ClassRecords } from '../../data/classes/classes.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'
import { bareRollNo, nextRollNumber, rollNoRefusal, type Seat } from '../../people/enrollments/roster.ts'
import { type Place, placeIn, sameSection } from '../roster/yearClasses.ts'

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

/**
 * The default target of one student: the default class, and in it the section with the same name as the student's
 * present section. If there is none, the default section.
 */
export const ownPlace = (
  { sectionLabel }: EnrollmentListItem,
  target: ClassRecords,
  { classId, sectionId }: Place,
) => ({
  classId,
  sectionId: sameSection(target, classId, sectionLabel)?.id ?? sectionId,
})

/**
 * The row of one student, with the chosen or default action and target. The promotion request sends the same values.
 */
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
  if (id === source.id) return 'Choose a later year to promote students to, or create one under Academic Years first.'
  return target.sections.length > 0 ? null : `${label} has no classes.${FIRST_STEPS[status] ?? ''}`
}

export const lacksPlace = ({ place }: PromotionRow) => place !== null && !(place.classId && place.sectionId)

/**
 * Returns a function that finds the students who should get a place in the target year, but already have one. The
 * service refuses the whole batch because of them.
 */
export function findsPlacedTwice(placed: readonly Pick<EnrollmentDto, 'studentId'>[]) {
  const studentIds = new Set(placed.map(({ studentId }) => studentId))
  return ({ enrollment, place }: { enrollment: Pick<EnrollmentDto, 'studentId'>; place: unknown }) =>
    place !== null && studentIds.has(enrollment.studentId)
}

/**
 * New roll numbers, by enrollment, for students whose number is taken in the target section. All others keep theirs.
 */
export function newRollNumbers(
  rows: readonly { enrollment: Seat; place: Pick<Place, 'sectionId'> | null }[],
  placed: readonly Seat[],
): Map<Uuid, string> {
  const arriving = rows.flatMap(({ enrollment, place }) =>
    place ? [{ ...enrollment, sectionId: place.sectionId, status: 'active' as const }] : [],
  )
  const seats = [...placed]
  const changed = new Map<Uuid, string>()
  for (const seat of arriving) {
    const isTaken = bareRollNo(seat.rollNo) !== '' && rollNoRefusal(seats, seat) !== null
    // Count `arriving` too, because students who are placed later may bring a higher number.
    const rollNo = isTaken ? nextRollNumber([...seats, ...arriving], seat.sectionId) : seat.rollNo
    if (isTaken) changed.set(seat.id, rollNo)
    seats.push({ ...seat, rollNo })
  }
  return changed
}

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
