import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academicYears.ts'
import { type SectionDto, useCatalogClassesQuery } from '../../data/classes.ts'
import { type SubjectListItem, subjectDtosToListItems, useCatalogSubjectsQuery } from '../../data/subjects.ts'
import { type TeacherSectionOption, teacherSectionOptions } from './teacherSections.ts'

/** What a teacher can be given: subjects, and sections of the active year. */
export interface TeacherChoices {
  subjects: SubjectListItem[]
  sections: TeacherSectionOption[]
  /** Of years that have not begun. Their homerooms are chosen with the class. */
  laterSections: SectionDto[]
}

export function useTeacherChoices(instituteId: Uuid | null): TeacherChoices {
  const { data: catalogue } = useCatalogClassesQuery(instituteId)
  const { data: subjects } = useCatalogSubjectsQuery(instituteId)
  const { data: knownYears, isError } = useCatalogYearsQuery(instituteId)
  const years = knownYears ?? (isError ? NO_YEARS : undefined)

  return useMemo(() => {
    const activeSubjects = subjects ? subjectDtosToListItems(subjects).filter(({ status }) => status === 'active') : []
    if (!catalogue || !years) return { subjects: activeSubjects, sections: [], laterSections: [] }
    const activeAcademicYearId = years.find(({ status }) => status === 'active')?.id ?? null
    const upcoming = new Set(years.filter(({ status }) => status === 'upcoming').map(({ id }) => id))
    return {
      subjects: activeSubjects,
      sections: teacherSectionOptions({ ...catalogue, activeAcademicYearId }),
      laterSections: catalogue.sections.filter(({ academicYearId }) => upcoming.has(academicYearId)),
    }
  }, [catalogue, subjects, years])
}

const NO_YEARS: never[] = []
