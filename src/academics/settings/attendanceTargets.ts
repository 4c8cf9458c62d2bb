import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import type { AttendanceConfigHistoryVersion } from '../../data/attendance/attendanceHistory.ts'
import { byId, distinctBy } from '../../data/byId.ts'
import type { ClassRecords } from '../../data/classes/classes.ts'
import {
  buildClassSelectOptions,
  buildSectionSelectOptions,
  classCodeOptions,
} from '../../data/classes/classOptions.ts'
import { sectionKeyLabel } from '../../data/classes/classSectionLabel.ts'
import { codeOrName } from '../../data/entityLabel.ts'

export interface AttendanceTargets {
  classes: TargetChoice[]
  /** Sections with the same code are selected together. */
  sections: TargetChoice[]
}

interface TargetChoice {
  /** The code of the class or section. */
  value: string
  label: string
}

/** The classes and sections that attendance rules can apply to. */
export function attendanceTargets({ classes, sections }: ClassRecords): AttendanceTargets {
  const classesById = byId(classes)
  const sectionsById = byId(sections)
  const ofEveryYear = buildClassSelectOptions(classes)
    .flatMap(({ id }) => buildSectionSelectOptions(id, sections, classesById, { includeClassInLabel: true }))
    .map(({ id, label }) => ({ value: codeOrName(sectionsById.get(id)), label }))
  return {
    classes: classCodeOptions(classes),
    sections: distinctBy(ofEveryYear, ({ label }) => label).filter(({ value }) => value),
  }
}

/** "Class 9, Class 10", or "Sec A" for the sections A of all classes. */
export function targetsText(
  { scope, classTargets, sectionTargets }: AttendanceConfigHistoryVersion,
  { classes }: AttendanceTargets,
): string {
  if (scope === 'institute') return 'All classes & sections'
  const labels =
    scope === 'class'
      ? classTargets.map((code) => classes.find(({ value }) => value === code)?.label ?? code)
      : sectionTargets.map((key) => (key.includes('::') ? sectionKeyLabel(key) : classSectionLabel('', key)))
  return labels.join(', ') || '—'
}
