import type { ClassDto } from '../../data/classes.ts'
import type { EnrollmentListItem } from '../../data/enrollments.ts'
import { stepOf } from '../roster/yearClasses.ts'

/** The classes that leave the school at the end of the year: those that come last, several when tied. */
export function finalClasses(classes: ClassDto[]): ClassDto[] {
  const last = Math.max(...classes.map(stepOf))
  return classes.filter((level) => stepOf(level) === last)
}

/** Everybody, in a year that has no classes. */
export function inFinalClasses(rows: EnrollmentListItem[], finals: ClassDto[]): EnrollmentListItem[] {
  const ids = new Set(finals.map(({ id }) => id))
  return ids.size === 0 ? rows : rows.filter(({ classId }) => ids.has(classId))
}

/** The sections in which somebody is, in the order of the roster: "A", or "MPC · A" where several classes have one. */
export function sectionsOf(rows: EnrollmentListItem[]): { value: string; label: string }[] {
  const hasOneClass = rows.every(({ classId }) => classId === rows[0]?.classId)
  const labels = new Map(
    rows.map(({ sectionId, sectionLabel, classLabel }) => [
      sectionId,
      hasOneClass ? sectionLabel : `${classLabel} · ${sectionLabel}`,
    ]),
  )
  return [...labels].map(([value, label]) => ({ value, label }))
}
