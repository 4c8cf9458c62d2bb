import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import {
  type ClassDto,
  type ClassRecords,
  type SectionDto,
  sectionDtosToListItems,
} from '../../data/classes/classes.ts'
import { classLevel, sectionKey } from '../../data/classes/classNames.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'

/** Sort orders from here on mean that the class name does not start with a number. */
const UNNUMBERED = 1000

/**
 * The position of a class in the order of classes. `step` is 12 for "Class 12", 1 for "MPC 1st Year", 0 for "Nursery".
 */
export function placeOnLadder(level: ClassDto) {
  const { year, stream, isCourse } = classLevel(nameOrCode(level))
  return {
    step: year ?? (level.sortOrder < UNNUMBERED ? level.sortOrder : 0),
    stream: year ? stream : '',
    isCourse,
    /**
     * Classes with the same ladder follow one another. Each course has its own ladder, whereas "Class 10" continues as
     * "Class 11 Science".
     */
    ladder: isCourse ? stream : '',
  }
}

export const sectionsOfClass = ({ sections }: ClassRecords, id: Uuid) =>
  sections.filter(({ classId }) => classId === id)

/** A class and section. An id is "" if the year has no class, or the class no section. */
export interface Place {
  classId: Uuid
  sectionId: Uuid
}

/**
 * The wanted class and section if the year has them. If only the section is missing, the first section of the class. If
 * the class is missing, `otherwise` or the first class of the year.
 */
export function placeIn(year: ClassRecords, wanted: Partial<Place> | undefined, otherwise?: Place): Place {
  const level = year.classes.find(({ id }) => id === wanted?.classId)
  if (!level && otherwise) return otherwise
  const classId = level?.id ?? year.classes[0]?.id ?? ''
  const sections = sectionsOfClass(year, classId)
  const section = sections.find(({ id }) => id === wanted?.sectionId) ?? sections[0]
  return { classId, sectionId: section?.id ?? '' }
}

/** Finds the section of a class by its name. */
export const sameSection = (year: ClassRecords, classId: Uuid, name: string) =>
  sectionsOfClass(year, classId).find((section) => sectionKey(codeOrName(section)) === sectionKey(name))

/** The class that follows the given one in the same stream, and its section of the same name. */
export function nextPlace(source: ClassRecords, { classId, sectionId }: ClassFilters, target: ClassRecords) {
  const level = source.classes.find(({ id }) => id === classId)
  const from = level && placeOnLadder(level)
  // Class names do not tell which class follows the nursery.
  if (!from?.step) return undefined
  const next = target.classes.find((other) => {
    const { step, stream } = placeOnLadder(other)
    return step === from.step + 1 && stream === from.stream
  })
  const present = codeOrName(source.sections.find(({ id }) => id === sectionId))
  return next && { classId: next.id, sectionId: sameSection(target, next.id, present)?.id }
}

/** "2026-2027 (active)" */
export const yearChoices = (years: AcademicYearListItem[]) =>
  years.map(({ id, label, status }) => ({ value: id, label: `${label} (${status})` }))

export const classChoices = (classes: ClassDto[]) =>
  classes.map((level) => ({ value: level.id, label: nameOrCode(level) }))

export const sectionChoices = (sections: SectionDto[]) =>
  sections.map((section) => ({ value: section.id, label: codeOrName(section) }))

const ALL_CLASSES = { value: 'all', label: 'All classes' }
const ALL_SECTIONS = { value: 'all', label: 'All sections' }

export const yearClassChoices = ({ classes }: ClassRecords) => [ALL_CLASSES, ...classChoices(classes)]

/** The sections of all classes as choices, class by class: "Class 5 · Sec A". */
export const classSectionChoices = ({ sections, classes }: ClassRecords) =>
  sectionDtosToListItems(sections, classes).map(({ id, name }) => ({ value: id, label: name }))

/**
 * The sections to filter by. Their labels include the class when all classes are shown, as each class has a section A.
 */
export function yearSectionChoices(year: ClassRecords, classId: string) {
  const sections = classId === 'all' ? classSectionChoices(year) : sectionChoices(sectionsOfClass(year, classId))
  return [ALL_SECTIONS, ...sections]
}

/** The page's filters for class and section, by URL parameter. */
export interface ClassFilters {
  classId: string
  sectionId: string
}

/**
 * Returns the filters, with "all" for a class or section that the year does not have: the URL may be for another year.
 */
export function knownFilters({ classId, sectionId }: ClassFilters, { classes, sections }: ClassRecords): ClassFilters {
  const known = (rows: { id: Uuid }[], wanted: string) => (rows.some(({ id }) => id === wanted) ? wanted : 'all')
  return { classId: known(classes, classId), sectionId: known(sections, sectionId) }
}

export const filterRoster = <Row extends Place>(rows: readonly Row[], filters: ClassFilters) =>
  rows.filter(
    ({ classId, sectionId }) =>
      (filters.classId === 'all' || classId === filters.classId) &&
      (filters.sectionId === 'all' || sectionId === filters.sectionId),
  )
