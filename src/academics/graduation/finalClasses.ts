import type { ClassDto } from '../../data/classes.ts'
import { classSectionLabel } from '../../data/classSectionLabel.ts'
import type { EnrollmentListItem } from '../../data/enrollments.ts'
import { placeOnLadder } from '../roster/yearClasses.ts'

/**
 * The classes that leave at the end of the year: those that come last, several when tied. Each course has a last year of
 * its own, and never in its first: a new college has no second one yet.
 */
export function finalClasses(classes: ClassDto[]): ClassDto[] {
  const places = classes.map((level) => ({ level, ...placeOnLadder(level) }))
  const isNumbered = places.some(({ step }) => step > 0)
  return places
    .filter(({ step, ladder }) => places.every((other) => other.ladder !== ladder || other.step <= step))
    .filter(({ step, isCourse }) => (isCourse ? step > 1 : step > 0 || !isNumbered))
    .map(({ level }) => level)
}

/** Everybody, in a year that has no classes. */
export function inFinalClasses(rows: EnrollmentListItem[], classes: ClassDto[]): EnrollmentListItem[] {
  const ids = new Set(finalClasses(classes).map(({ id }) => id))
  return classes.length === 0 ? rows : rows.filter(({ classId }) => ids.has(classId))
}

/** The sections in which somebody is, in the order of the roster: "A", or "MPC · Sec A" where several classes have one. */
export function sectionsOf(rows: EnrollmentListItem[]): { value: string; label: string }[] {
  const hasOneClass = rows.every(({ classId }) => classId === rows[0]?.classId)
  const labels = new Map(
    rows.map(({ sectionId, sectionLabel, classLabel }) => [
      sectionId,
      hasOneClass ? sectionLabel : classSectionLabel(classLabel, sectionLabel),
    ]),
  )
  return [...labels].map(([value, label]) => ({ value, label }))
}
