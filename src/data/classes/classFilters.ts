import { getAcademicStructure, isCollegeMode } from '../device/academicStructure.ts'
import { normalizeClassKey, sectionSortKey } from './classNames.ts'
import type { ClassOption } from './classOptions.ts'

export interface FilterChoice {
  value: string
  label: string
}

/** "Class 5" with the value "5". Colleges, and institutes without classes, get the levels of their structure. */
export function classFilterChoices(classOptions: readonly ClassOption[]): FilterChoice[] {
  if (classOptions.length === 0 || isCollegeMode()) {
    return getAcademicStructure().levels.map(({ shortLabel, label }) => ({ value: shortLabel, label }))
  }
  return classOptions.map(({ label }) => ({ value: normalizeClassKey(label), label }))
}

/** The sections of the chosen class, or of all classes with "all". */
export function sectionFilterChoices(classOptions: readonly ClassOption[], classValue = 'all'): FilterChoice[] {
  if (classOptions.length === 0 || isCollegeMode()) {
    return getAcademicStructure().sections.map((section) => ({ value: section, label: section }))
  }
  const chosen = classOptions.filter(({ label }) => classValue === 'all' || normalizeClassKey(label) === classValue)
  const names = new Set(chosen.flatMap(({ sections }) => sections.map(({ name }) => name.toUpperCase())))
  return [...names]
    .toSorted((a, b) => sectionSortKey(a) - sectionSortKey(b) || a.localeCompare(b))
    .map((name) => ({ value: name, label: name }))
}
