import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { type SubjectListItem, subjectDtosToListItems, useCatalogSubjectsQuery } from '../../data/academics/subjects.ts'
import { type SectionDto, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { type TeacherSectionOption, teacherSectionOptions, yearOfTeachers } from './teacherSections.ts'

/** The subjects and sections to choose from. Sections are those of the active year, else of the latest one. */
export interface TeacherChoices {
  subjects: SubjectListItem[]
  sections: TeacherSectionOption[]
  /** Sections of upcoming years. Their class teachers are not set in the teacher's form. */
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
