import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import type { ClassDto } from '../../data/classes/classes.ts'
import { placeOnLadder } from '../roster/yearClasses.ts'

/**
 * The classes that graduate at the end of the year: the highest ones, several if tied. For college courses, this is the
 * highest year of each course, but never the first year: a course with only a first year is new.
 */
export function finalClasses(classes: ClassDto[]): ClassDto[] {
  const places = classes.map((level) => ({ level, ...placeOnLadder(level) }))
  const isNumbered = places.some(({ step }) => step > 0)
  return places
    .filter(({ step, ladder }) => places.every((other) => other.ladder !== ladder || other.step <= step))
    .filter(({ step, isCourse }) => (isCourse ? step > 1 : step > 0 || !isNumbered))
    .map(({ level }) => level)
}

/** The students in final classes, or all students if the year has no classes. */
export function inFinalClasses(rows: EnrollmentListItem[], classes: ClassDto[]): EnrollmentListItem[] {
  const ids = new Set(finalClasses(classes).map(({ id }) => id))
  return classes.length === 0 ? rows : rows.filter(({ classId }) => ids.has(classId))
}

/** The sections of the listed students, in list order: "A", or "MPC · Sec A" if the list has several classes. */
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
