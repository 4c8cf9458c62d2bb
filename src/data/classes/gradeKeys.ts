import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { getAcademicStructure, isCollegeMode } from '../device/academicStructure.ts'
import type { FilterChoice } from './classFilters.ts'

/** People lists name the class of a row by a short key: "10-A" at a school, "MPC-FY-A" at a college. */

interface CollegeSectionKey {
  departmentCode: string
  yearShort: string
  section: string
}

interface GradeSectionKey {
  classNum: string
  section: string
}

function parseCollegeSectionKey(key: string): CollegeSectionKey | null {
  const [, departmentCode, yearShort, section] = /^([A-Z]{2,4})-(FY|SY)-([A-D])$/.exec(key.trim().toUpperCase()) ?? []
  return departmentCode && yearShort && section ? { departmentCode, yearShort, section } : null
}

function parseGradeSectionKey(key: string): GradeSectionKey | null {
  const college = parseCollegeSectionKey(key)
  if (college) return { classNum: college.yearShort, section: college.section }
  const [, classNum, section] = /^(\d{1,2}|[A-Z]{2})-([A-D])$/.exec(key.trim().toUpperCase()) ?? []
  return classNum && section ? { classNum, section } : null
}

/** Whether the class and section of the key pass the filters. Each filter is "all" or one value. */
export function matchesClassSectionFilter(
  key: string,
  classShort: string,
  section: string,
  department = 'all',
): boolean {
  const passes = (filter: string, value: string | undefined) => filter === 'all' || filter === value
  const college = parseCollegeSectionKey(key)
  if (isCollegeMode()) {
    return (
      passes(department, college?.departmentCode) &&
      passes(classShort, college?.yearShort) &&
      passes(section, college?.section)
    )
  }
  const grade = parseGradeSectionKey(key)
  return passes(classShort, grade?.classNum) && passes(section, grade?.section)
}

const levelLabelOf = (shortLabel: string) =>
  getAcademicStructure().levels.find((level) => level.shortLabel === shortLabel)?.label

/** `choices`: the screen's own filter options, if any, so that the label names the class as the filter does. */
export function classSectionFilterLabel(
  classShort: string,
  section: string,
  department = 'all',
  choices: readonly FilterChoice[] = [],
): string {
  const chosen = choices.find(({ value }) => value === classShort)?.label ?? levelLabelOf(classShort)
  const college = isCollegeMode()
  if (classShort === 'all' && section === 'all' && department === 'all') return college ? 'All batches' : 'All classes'
  if (college) {
    const parts = [
      department !== 'all' && department,
      classShort !== 'all' && (chosen ?? classShort),
      section !== 'all' && classSectionLabel('', section),
    ]
    return parts.filter(Boolean).join(' · ')
  }
  if (classShort === 'all') return `Section ${section} · all grades`
  const level = chosen ?? `${getAcademicStructure().levelLabel} ${classShort}`
  return section === 'all' ? `${level} · all sections` : `${level}-${section}`
}

export function formatSectionKeyLabel(key: string): string {
  const college = parseCollegeSectionKey(key)
  if (college) {
    const { departmentCode, yearShort, section } = college
    return classSectionLabel(`${departmentCode} · ${levelLabelOf(yearShort) ?? yearShort}`, section)
  }
  const grade = parseGradeSectionKey(key)
  // Keys in another form are already readable names, such as "Class 7-B" and "UKG-A".
  if (!grade) return key
  const level = levelLabelOf(grade.classNum)
  return level ? classSectionLabel(level, grade.section) : `Class ${grade.classNum}-${grade.section}`
}
