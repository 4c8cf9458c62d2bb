import type { Uuid } from '../../core/api/wireTypes.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { type ById, byId, distinctBy, groupBy } from '../byId.ts'
import { codeOrName, nameOrCode } from '../entityLabel.ts'
import { type ClassDto, type ClassRecords, compareClasses, type SectionDto, sectionName } from './classes.ts'
import { classDisplayLabel, inClassOrder, normalizeClassKey, sectionKey, sectionSortKey } from './classNames.ts'

/**
 * The pick lists of classes and sections. An institute has each class once per academic year, and may have written one
 * class in two ways ("10", "Class 10"): a list shows it once, with the sections of all its records.
 */

export interface ClassOption {
  /** Id of the class record that was chosen for this option. */
  value: Uuid
  /** "Class 10" */
  label: string
  classId: Uuid
  academicYearId: string
  sections: SectionOption[]
}

interface SectionOption {
  value: Uuid
  label: string
  /** Full name, as in student records. */
  name: string
  sectionId: Uuid
  /**
   * Id of the class record that the section belongs to. May differ from the option's `value`, because an option can
   * combine several records of the same class.
   */
  classId: Uuid
  academicYearId: string
}

export interface ClassSectionOption extends SectionOption {
  classLabel: string
  sectionLabel: string
}

/** What a new enrollment needs from the selected class and section. */
export interface ClassSectionSelection {
  classId: Uuid
  sectionId: Uuid
  academicYearId: Uuid
  classLabel: string
  sectionLabel: string
}

export interface ClassCatalogue extends ClassRecords {
  activeAcademicYearId: Uuid | null
}

const classOptionLabel = ({ name, code }: ClassDto) => classDisplayLabel(name) || classDisplayLabel(code) || 'Class'

/** The code when it is short, for narrow lists: "Rose" with the code "R" reads "R". */
export function sectionOptionLabel(section: SectionDto): string {
  const name = section.name?.trim() ?? ''
  const code = section.code?.trim() ?? ''
  if (name && code && name.toUpperCase() !== code.toUpperCase()) return code.length <= 4 ? code.toUpperCase() : name
  return (name || code || 'Section').toUpperCase()
}

function compareSections(a: SectionDto, b: SectionDto): number {
  return (
    sectionSortKey(codeOrName(a)) - sectionSortKey(codeOrName(b)) ||
    inNumericOrder(sectionOptionLabel(a), sectionOptionLabel(b)) ||
    a.sortOrder - b.sortOrder ||
    inNumericOrder(codeOrName(a), codeOrName(b))
  )
}

/**
 * Sections of a class with the same key are the same section. The key includes the code, because two sections may share
 * the name "Science" and differ only in their codes.
 */
function keyOfSection(section: SectionDto): string {
  const name = sectionKey(nameOrCode(section))
  return name ? `${name}/${sectionKey(codeOrName(section))}` : section.id
}

function toClassOption(chosen: ClassDto, sections: SectionDto[]): ClassOption {
  const distinct = distinctBy(sections, keyOfSection)
  const sameLabel = groupBy(distinct, sectionOptionLabel)
  const labelOf = (section: SectionDto) => {
    const label = sectionOptionLabel(section)
    return sameLabel.get(label)!.length > 1 ? codeOrName(section) : label
  }
  return {
    value: chosen.id,
    label: classOptionLabel(chosen),
    classId: chosen.id,
    academicYearId: chosen.academicYearId ?? '',
    sections: distinct.toSorted(compareSections).map((section) => ({
      value: section.id,
      label: labelOf(section),
      name: nameOrCode(section),
      sectionId: section.id,
      classId: section.classId,
      academicYearId: section.academicYearId || chosen.academicYearId || '',
    })),
  }
}

export function buildClassOptions({ classes, sections, activeAcademicYearId }: ClassCatalogue): ClassOption[] {
  const ofActiveYear = classes.filter((level) => level.academicYearId === activeAcademicYearId)
  const inYear = activeAcademicYearId && ofActiveYear.length > 0 ? ofActiveYear : classes
  const sectionsByClass = groupBy(
    sections.filter(
      ({ status, academicYearId }) =>
        status !== 'inactive' && (!activeAcademicYearId || !academicYearId || academicYearId === activeAcademicYearId),
    ),
    (section) => section.classId,
  )
  const sectionsOf = (level: ClassDto) => sectionsByClass.get(level.id) ?? []
  const live = inYear.filter((level) => level.status !== 'inactive' || sectionsOf(level).length > 0)

  // Use the record with the most sections for each class, and among equals the one of the active year.
  const isBetter = (level: ClassDto, other: ClassDto) => {
    const more = sectionsOf(level).length - sectionsOf(other).length
    const isActive = ({ academicYearId }: ClassDto) => academicYearId === activeAcademicYearId
    return more > 0 || (more === 0 && !!activeAcademicYearId && isActive(level) && !isActive(other))
  }
  const sameClass = groupBy(live, ({ name, code, id }) => normalizeClassKey(name) || normalizeClassKey(code) || id)
  const options = [...sameClass.values()]
    .map((records) => ({ records, chosen: records.reduce((best, next) => (isBetter(next, best) ? next : best)) }))
    .toSorted((a, b) => compareClasses(a.chosen, b.chosen))
    .map(({ records, chosen }) => toClassOption(chosen, records.flatMap(sectionsOf)))

  // A newly opened year has no sections yet, so offer those of other years, each with its own year.
  if (activeAcademicYearId && options.every((option) => option.sections.length === 0)) {
    return buildClassOptions({ classes, sections, activeAcademicYearId: null })
  }
  return options
}

export function buildClassSectionOptions(catalogue: ClassCatalogue): ClassSectionOption[] {
  const options = buildClassOptions(catalogue).flatMap((level) =>
    level.sections.map((section) => ({
      ...section,
      label: `${level.label} · ${section.label}`,
      classLabel: level.label,
      sectionLabel: section.label,
    })),
  )
  return options.toSorted(
    (a, b) =>
      inClassOrder(a.classLabel, b.classLabel) ||
      sectionSortKey(a.sectionLabel) - sectionSortKey(b.sectionLabel) ||
      inNumericOrder(a.sectionLabel, b.sectionLabel),
  )
}

/**
 * Only sections of the active year. The other lists fall back to other years, but new students must not be enrolled in
 * a year that has ended.
 */
export function buildEnrollmentOptions(catalogue: ClassCatalogue): ClassSectionOption[] {
  const options = buildClassSectionOptions(catalogue)
  return options.filter(({ academicYearId }) => academicYearId === catalogue.activeAcademicYearId)
}

/**
 * Returns the ids behind the values of a class select and a section select. Returns null if the section is unknown or
 * has no academic year.
 */
export function resolveClassSectionSelection(pick: {
  classValue: string
  sectionValue: string
  classOptions: readonly ClassOption[]
  sectionOptions: readonly ClassSectionOption[]
}): ClassSectionSelection | null {
  const sectionValue = pick.sectionValue.trim()
  if (!sectionValue) return null
  const level = pick.classOptions.find((option) => option.value === pick.classValue.trim())
  const flat = pick.sectionOptions.find((option) => option.value === sectionValue)
  const section = level?.sections.find((option) => option.value === sectionValue) ?? flat
  if (!section?.classId || !section.academicYearId) return null
  return {
    classId: section.classId,
    sectionId: section.sectionId,
    academicYearId: section.academicYearId,
    classLabel: level?.label ?? flat?.classLabel ?? '',
    sectionLabel: section.label,
  }
}

interface ClassSelectOption {
  id: Uuid
  label: string
}

export const sortedSections = (sections: readonly SectionDto[], classId: Uuid) =>
  sections
    .filter((section) => section.classId === classId)
    .toSorted(
      (a, b) =>
        sectionSortKey(codeOrName(a)) - sectionSortKey(codeOrName(b)) ||
        (a.sortOrder ?? 0) - (b.sortOrder ?? 0) ||
        nameOrCode(a).localeCompare(nameOrCode(b)),
    )

/**
 * Select options with class codes as values. Rules and subjects refer to classes by code, because a class keeps its
 * code from year to year.
 */
export function classCodeOptions(classes: readonly ClassDto[]): { value: string; label: string }[] {
  const classesById = byId(classes)
  const codes = buildClassSelectOptions(classes).map(({ id, label }) => ({
    value: codeOrName(classesById.get(id)),
    label,
  }))
  return distinctBy(codes, ({ value }) => value.toLowerCase()).filter(({ value }) => value)
}

interface SectionSelectOption extends ClassSelectOption {
  classId: Uuid
}

/** Lists every class record of every year and status, even if several records are for the same class. */
export function buildClassSelectOptions(classes: readonly ClassDto[]): ClassSelectOption[] {
  return classes.toSorted(compareClasses).map((level) => ({
    id: level.id,
    label: classDisplayLabel(level.name) || nameOrCode(level) || level.id,
  }))
}

export function buildSectionSelectOptions(
  classId: string,
  sections: readonly SectionDto[],
  classesById: ById<ClassDto>,
  { includeClassInLabel = false } = {},
): SectionSelectOption[] {
  return sortedSections(sections, classId).map((section) => {
    const label = includeClassInLabel ? sectionName(section, classesById) : codeOrName(section) || section.id
    return { id: section.id, classId, label }
  })
}
