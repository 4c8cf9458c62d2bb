import { useMemo } from 'react'
import { type ClassSectionAudienceOption, sectionAudienceOptions } from '../../academics/audience/audience.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AcademicYearListItem, useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { subjectNames, useCatalogSubjectsQuery } from '../../data/academics/subjects.ts'
import { type SectionDto, useCatalogClassesQuery } from '../../data/classes/classes.ts'

export interface ExamCatalogue {
  years: readonly AcademicYearListItem[]
  sections: readonly SectionDto[]
  /** Returns the sections of one year, because names such as "Class 10 · Sec A" repeat every year. */
  sectionsOfYear: (academicYearId: Uuid) => ClassSectionAudienceOption[]
  /** Subject names by id. */
  subjectNames: ReadonlyMap<Uuid, string>
}

/** The years, classes and subjects to choose from. Null until all have loaded. */
export function useExamCatalogue(instituteId: Uuid) {
  const years = useCatalogYearsQuery(instituteId)
  const classes = useCatalogClassesQuery(instituteId)
  const subjects = useCatalogSubjectsQuery(instituteId)
  const catalogue = useMemo((): ExamCatalogue | null => {
    if (!years.data || !classes.data || !subjects.data) return null
    const { sections, classes: levels } = classes.data
    return {
      years: years.data,
      sections,
      sectionsOfYear: (academicYearId) =>
        sectionAudienceOptions(
          { classes: levels, sections: sections.filter((section) => section.academicYearId === academicYearId) },
          [],
        ),
      subjectNames: subjectNames(subjects.data),
    }
  }, [years.data, classes.data, subjects.data])
  const failed = [years, classes, subjects].filter(({ isError }) => isError)
  return {
    catalogue,
    hasFailed: failed.length > 0,
    retry: () => failed.forEach(({ refetch }) => void refetch()),
  }
}
