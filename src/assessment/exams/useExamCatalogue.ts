import { useMemo } from 'react'
import { type ClassSectionAudienceOption, sectionAudienceOptions } from '../../academics/audience/audience.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AcademicYearListItem, useCatalogYearsQuery } from '../../data/academicYears.ts'
import { type SectionDto, useCatalogClassesQuery } from '../../data/classes.ts'
import { nameOrCode } from '../../data/entityLabel.ts'
import { type SubjectDto, useCatalogSubjectsQuery } from '../../data/subjects.ts'

export interface ExamCatalogue {
  years: readonly AcademicYearListItem[]
  sections: readonly SectionDto[]
  /** Every year has its own "Class 10 · Sec A". */
  sectionsOfYear: (academicYearId: Uuid) => ClassSectionAudienceOption[]
  subjects: readonly { id: Uuid; name: string }[]
}

/** "Mathematics (MTH 101)" where the institute has more than one of that name. */
function tellingName(subject: SubjectDto, subjects: readonly SubjectDto[]) {
  const isAlone = subjects.every(({ id, name }) => id === subject.id || name !== subject.name)
  return isAlone ? nameOrCode(subject) : `${subject.name} (${subject.code})`
}

/** What an exam is made of. Null until all of it is there. */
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
      subjects: subjects.data.map((subject) => ({ id: subject.id, name: tellingName(subject, subjects.data) })),
    }
  }, [years.data, classes.data, subjects.data])
  const failed = [years, classes, subjects].filter(({ isError }) => isError)
  return {
    catalogue,
    status: failed.length > 0 ? ('error' as const) : ('loading' as const),
    retry: () => failed.forEach(({ refetch }) => void refetch()),
  }
}
