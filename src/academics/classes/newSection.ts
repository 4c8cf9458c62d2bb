import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ClassSectionListItem } from '../../data/classes/classes.ts'
import {
  classCodeFromName,
  classDisplayLabel,
  classSectionExists,
  compactSectionCode,
} from '../../data/classes/classNames.ts'
import type { AcademicStructure } from '../../data/device/academicStructure.ts'

/** The values that the user enters to name a new section. */
export interface SectionNameFields {
  className: string
  section: string
  /** Only for colleges; "" otherwise. */
  departmentId: string
}

/** The resulting names of the class and section records. */
export interface SectionNames {
  /** "Class 9", "MPC · 1st Year" */
  className: string
  /** "CLASS-9", "MPC-FY" */
  classCode: string
  section: string
}

/** The departments that teach this year of study. */
export function departmentsOfLevel({ levels, departments }: AcademicStructure, levelLabel: string) {
  const level = levels.find(({ label }) => label === levelLabel)
  return level ? departments.filter(({ levelIds }) => levelIds.includes(level.id)) : departments
}

export function schoolSectionNames({ className, section }: SectionNameFields): SectionNames {
  const label = classDisplayLabel(className)
  return { className: label, classCode: classCodeFromName(label), section: compactSectionCode(section) }
}

export function collegeSectionNames(fields: SectionNameFields, structure: AcademicStructure): SectionNames {
  const level = structure.levels.find(({ label }) => label === fields.className)
  const department = departmentsOfLevel(structure, fields.className).find(({ id }) => id === fields.departmentId)
  if (!level || !department) return { ...schoolSectionNames(fields), section: fields.section }
  return {
    className: `${department.code} · ${level.label}`,
    classCode: `${department.code}-${level.shortLabel}`.slice(0, 50),
    section: fields.section,
  }
}

/**
 * Whether the active year already has this section. Other years don't count: last year may have the same "Class 9 · Sec
 * A".
 */
export function isSectionTaken(
  rows: readonly ClassSectionListItem[],
  { className, section }: SectionNames,
  activeYearId: Uuid | undefined,
): boolean {
  const ofYear = rows.filter(({ academicYearId }) => !activeYearId || academicYearId === activeYearId)
  return classSectionExists(ofYear, className, section)
}
