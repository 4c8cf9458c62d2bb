import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academicYears.ts'
import { type SectionDto, useCatalogClassesQuery } from '../../data/classes.ts'
import { type SubjectListItem, subjectDtosToListItems, useCatalogSubjectsQuery } from '../../data/subjects.ts'
import { type TeacherSectionOption, teacherSectionOptions, yearOfTeachers } from './teacherSections.ts'

/** What a teacher can be given: subjects, and sections of the active year, or of the latest while none is active. */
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
    const year = yearOfTeachers(years, catalogue.sections)
    const later = new Set(
      years.filter(({ status, id }) => status === 'upcoming' && id !== year?.id).map(({ id }) => id),
    )
    return {
      subjects: activeSubjects,
      sections: teacherSectionOptions({ ...catalogue, activeAcademicYearId: year?.id ?? null }),
      laterSections: catalogue.sections.filter(({ academicYearId }) => later.has(academicYearId)),
    }
  }, [catalogue, subjects, years])
}

const NO_YEARS: never[] = []
