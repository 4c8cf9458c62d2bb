import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AcademicYearListItem } from '../../data/academicYears.ts'
import type { EnrollmentListItem } from '../../data/enrollments.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'
import { sectionsOfClass, type YearClasses } from './yearClasses.ts'

export type PromotionAction = 'promote' | 'repeat' | 'hold' | 'transfer' | 'dropout' | 'graduate'

/** What can become of a student at the end of a year. */
export const PROMOTION_ROW_ACTIONS: { value: PromotionAction; label: string }[] = [
  { value: 'promote', label: 'Promote' },
  { value: 'repeat', label: 'Repeat' },
  { value: 'hold', label: 'Hold' },
  { value: 'transfer', label: 'Transfer' },
  { value: 'dropout', label: 'Dropout' },
  { value: 'graduate', label: 'Graduate' },
]

const goesOn = (action: PromotionAction) => action === 'promote' || action === 'repeat'

/** One element of the batch that is sent. */
export interface PromotionItem {
  enrollmentId: Uuid
  action: PromotionAction
  targetClassId?: Uuid
  targetSectionId?: Uuid
  rollNo?: string
}

const byStart = (one: AcademicYearListItem, other: AcademicYearListItem) => one.startDate.localeCompare(other.startDate)

/** The last completed year that began earlier. */
export const yearBefore = (years: AcademicYearListItem[], year?: AcademicYearListItem) =>
  years
    .filter((other) => year && other.status === 'completed' && byStart(other, year) < 0)
    .sort(byStart)
    .at(-1)

/** The wanted year, else the next one to begin: nobody is moved into the past unasked. */
export function chooseTargetYear(years: AcademicYearListItem[], wantedId: string, source?: AcademicYearListItem) {
  const [next] = years.filter((year) => source && byStart(year, source) > 0).sort(byStart)
  return years.find(({ id }) => id === wantedId) ?? next ?? source
}

/** A section to go to. "" where the year has no class, or the class no section. */
export interface Place {
  classId: Uuid
  sectionId: Uuid
}

/** The wanted place if the year has it. A class without the wanted section offers its first one. */
export function placeIn(year: YearClasses, wanted: Partial<Place> | undefined, otherwise?: Place): Place {
  const level = year.classes.find(({ id }) => id === wanted?.classId)
  if (!level && otherwise) return otherwise
  const classId = level?.id ?? year.classes[0]?.id ?? ''
  const sections = sectionsOfClass(year, classId)
  const section = sections.find(({ id }) => id === wanted?.sectionId) ?? sections[0]
  return { classId, sectionId: section?.id ?? '' }
}

/** What was chosen for one student. */
export interface PromotionChoice {
  action?: PromotionAction
  place?: Place
}

export interface PromotionRow {
  /** Of the enrollment. */
  id: Uuid
  enrollment: EnrollmentListItem
  action: PromotionAction
  /** Null for a student who does not go on into the next year. */
  place: Place | null
}

/** What the row shows, and exactly that is sent. */
export function promotionRow(
  enrollment: EnrollmentListItem,
  { action = 'promote', place }: PromotionChoice = {},
  target: YearClasses,
  standard: Place,
): PromotionRow {
  return { id: enrollment.id, enrollment, action, place: goesOn(action) ? placeIn(target, place, standard) : null }
}

export const lacksPlace = ({ place }: PromotionRow) => place !== null && !(place.classId && place.sectionId)

export const promotionItem = ({ enrollment, action, place }: PromotionRow): PromotionItem => ({
  enrollmentId: enrollment.id,
  action,
  ...(place && { targetClassId: place.classId, targetSectionId: place.sectionId }),
})

/** "Promote 40 to Class 6 · A, Hold 2": what is about to happen, in the order of the rows. */
export function promotionSummary(rows: PromotionRow[], target: YearClasses): string {
  const classNames = new Map(target.classes.map((level) => [level.id, nameOrCode(level)]))
  const sectionNames = new Map(target.sections.map((section) => [section.id, codeOrName(section)]))
  const counts = new Map<string, number>()
  for (const { action, place } of rows) {
    const label = PROMOTION_ROW_ACTIONS.find(({ value }) => value === action)!.label
    const where = place && [classNames.get(place.classId), sectionNames.get(place.sectionId)].filter(Boolean)
    const deed = where?.length ? `${label} # to ${where.join(' · ')}` : `${label} #`
    counts.set(deed, (counts.get(deed) ?? 0) + 1)
  }
  return [...counts].map(([deed, count]) => deed.replace('#', String(count))).join(', ')
}
