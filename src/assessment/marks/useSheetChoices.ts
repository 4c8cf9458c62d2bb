import { timetableSectionOptions } from '../../academics/timetable/sectionOptions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { subjectNames, useCatalogSubjectsQuery } from '../../data/academics/subjects.ts'
import { type ExamListItem, useExamsListQuery, withUniqueNames } from '../../data/assessment/exams.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { teacherChoices, useTeacherDirectoryQuery } from '../../data/people/teachers.ts'

/** The choices for a new sheet. Lists that could not be loaded are empty. */
export function useSheetChoices(instituteId: Uuid) {
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const { data: subjects = [] } = useCatalogSubjectsQuery(instituteId)
  const { data: teachers = [] } = useTeacherDirectoryQuery(instituteId)
  const { data: exams } = useExamsListQuery(instituteId)
  const sections = timetableSectionOptions(catalogue, years)
  const names = subjectNames(subjects)

  return {
    exams: withUniqueNames(exams?.items ?? []),
    teachers: teacherChoices(teachers),
    /** Sections of the exam's year, because names such as "Class 10 · Sec A" repeat every year. */
    sectionsOf: (exam: ExamListItem | undefined) =>
      sections.filter(({ academicYearId }) => !exam || academicYearId === exam.academicYearId),
    /** Subjects with a paper in the exam, or all if it has no timetable yet. */
    subjectsOf: (exam: ExamListItem | undefined) =>
      subjects
        .filter(({ id }) => !exam?.subjects.length || exam.subjects.includes(id))
        .map(({ id }) => ({ value: id, label: names.get(id)! })),
  }
}
