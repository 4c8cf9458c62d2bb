import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { byId } from '../../data/byId.ts'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import { compactSectionCode, inClassOrder } from '../../data/classes/classNames.ts'
import type { ClassCatalogue } from '../../data/classes/classOptions.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'

export interface TeacherSectionOption {
  sectionId: Uuid
  classId: Uuid
  academicYearId: Uuid
  classTeacherId: Uuid | null
  /** "CLASS-10-A", as stored in teacher records. */
  value: string
  /** "Class 10 · Section A" */
  label: string
}

/** The active year, else the latest one that has sections. */
export function yearOfTeachers(years: readonly AcademicYearListItem[], sections: readonly SectionDto[]) {
  const withSections = years.filter(({ id }) => sections.some(({ academicYearId }) => academicYearId === id))
  const latestFirst = withSections.toSorted((one, other) => other.startDate.localeCompare(one.startDate))
  return years.find(({ status }) => status === 'active') ?? latestFirst[0]
}

/**
 * The active sections of the active year, or of all years if that year has none. Last year's sections also stay active.
 */
export function sectionsInUse({ sections, activeAcademicYearId }: Omit<ClassCatalogue, 'classes'>): SectionDto[] {
  const active = sections.filter(({ status }) => status === 'active')
  const ofYear = active.filter(({ academicYearId }) => academicYearId === activeAcademicYearId)
  return ofYear.length > 0 ? ofYear : active
}

export function teacherSectionOptions(catalogue: ClassCatalogue): TeacherSectionOption[] {
  const classes = byId(catalogue.classes)
  const options = sectionsInUse(catalogue).map((section) => {
    const level = classes.get(section.classId)
    return {
      sectionId: section.id,
      classId: section.classId,
      academicYearId: section.academicYearId,
      classTeacherId: section.classTeacherId ?? null,
      value: `${codeOrName(level) || 'Class'}-${codeOrName(section)}`,
      label: `${nameOrCode(level) || 'Class'} · Section ${nameOrCode(section)}`,
    }
  })
  return options.toSorted((a, b) => inClassOrder(a.label, b.label))
}

const textsOf = (record: ClassDto | SectionDto | undefined) => ({
  name: record?.name?.trim() ?? '',
  code: record?.code?.trim() ?? '',
})

export const homeroomOf = (teacherId: Uuid, sections: readonly TeacherSectionOption[]) =>
  sections.find(({ classTeacherId }) => classTeacherId === teacherId)

/**
 * The sections that a spreadsheet means by "CLASS-10-A" or "Class 10 - a". "A" alone matches only if a single section
 * has that name.
 */
export function matchHomeroomSectionIds(
  labels: readonly string[],
  sections: readonly SectionDto[],
  classes: readonly ClassDto[],
): Uuid[] {
  const wanted = new Set(labels.map(compactSectionCode).filter(Boolean))
  const live = sections.filter(({ status }) => status === 'active')
  const named = (namesOf: (section: SectionDto) => string[]) =>
    live.filter((section) => namesOf(section).some((name) => wanted.has(compactSectionCode(name)))).map(({ id }) => id)

  const inClass = named((section) => {
    const level = textsOf(classes.find(({ id }) => id === section.classId))
    const { name, code } = textsOf(section)
    return [level.code, level.name].flatMap((left) => [`${left}-${code}`, `${left}-${name}`])
  })
  if (inClass.length > 0) return inClass
  const alone = named((section) => Object.values(textsOf(section)))
  return alone.length === 1 ? alone : []
}
