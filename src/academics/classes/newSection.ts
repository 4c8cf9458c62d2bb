import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ClassSectionListItem } from '../../data/classes.ts'
import { classCodeFromName, classDisplayLabel, classSectionExists, compactSectionCode } from '../../data/classNames.ts'
import type { AcademicStructure } from '../../data/device/academicStructure.ts'

/** What somebody types or picks to name a new section. */
export interface SectionNameFields {
  className: string
  section: string
  /** Of a college; "" elsewhere. */
  departmentId: string
}

/** What its records are then called. */
export interface SectionNames {
  /** "Class 9", "MPC · 1st Year" */
  className: string
  /** "CLASS-9", "MPC-FY" */
  classCode: string
  section: string
}

/** The departments that have the year. */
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

/** Each year has its own classes: last year's "Class 9 · Sec A" is in nobody's way. */
export function isSectionTaken(
  rows: readonly ClassSectionListItem[],
  { className, section }: SectionNames,
  activeYearId: Uuid | undefined,
): boolean {
  const ofYear = rows.filter(({ academicYearId }) => !activeYearId || academicYearId === activeYearId)
  return classSectionExists(ofYear, className, section)
}
