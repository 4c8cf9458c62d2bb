import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AcademicYearListItem, isYearOver } from '../../data/academics/academicYears.ts'
import { byId } from '../../data/byId.ts'
import { type ClassDto, type ClassRecords, classLabelForSection } from '../../data/classes/classes.ts'
import { inClassOrder } from '../../data/classes/classNames.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'
import { sectionTitle } from './timetableWords.ts'

export interface TimetableSectionOption {
  id: Uuid
  /** "Class 9 · Sec A" */
  label: string
  academicYearId: Uuid
  classId: Uuid
  /** The section's year has ended, so its timetable is read-only. */
  isOver: boolean
}

export function timetableSectionOptions(
  { sections, classes }: ClassRecords,
  years: readonly AcademicYearListItem[],
): TimetableSectionOption[] {
  const classesById = byId(classes)
  const pastYears = new Set(years.filter(isYearOver).map(({ id }) => id))
  const options = sections.map((section) => ({
    id: section.id,
    label: sectionTitle({
      classLabel: classLabelForSection(section, classesById),
      sectionLabel: codeOrName(section) || section.id.slice(0, 8),
    }),
    academicYearId: section.academicYearId,
    classId: section.classId,
    isOver: pastYears.has(section.academicYearId),
  }))
  return labelOtherYears(
    options.toSorted((a, b) => inClassOrder(a.label, b.label)),
    years,
  )
}

/** The classes to choose from for a new timetable. Those of closed years are missing: their timetables are read-only. */
export function timetableClassOptions(classes: readonly ClassDto[], years: readonly AcademicYearListItem[]) {
  const yearsById = byId(years)
  const isOpen = ({ status, academicYearId }: ClassDto) => {
    const year = yearsById.get(academicYearId)
    return status === 'active' && !(year && isYearOver(year))
  }
  return labelOtherYears(
    classes.filter(isOpen).map((level) => ({
      value: level.id,
      label: nameOrCode(level),
      academicYearId: level.academicYearId,
    })),
    years,
  )
}

/** Puts entries of the active year first and adds the year to all others, as each year may have a "Class 9". */
export function labelOtherYears<Entry extends { label: string; academicYearId: Uuid }>(
  entries: readonly Entry[],
  years: readonly AcademicYearListItem[],
): Entry[] {
  const yearsById = byId(years)
  const isActive = ({ academicYearId }: Entry) => yearsById.get(academicYearId)?.status === 'active'
  const ofOtherYears = entries.filter((entry) => !isActive(entry))
  return [
    ...entries.filter(isActive),
    ...ofOtherYears.map((entry) => {
      const year = yearsById.get(entry.academicYearId)
      return year ? { ...entry, label: `${entry.label} · ${year.label}` } : entry
    }),
  ]
}
