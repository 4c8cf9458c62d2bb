import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isYearOver, useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { useCatalogAssignmentsQuery, withoutFormerTeachers } from '../../data/academics/teacherAssignments.ts'
import { byId, groupBy } from '../../data/byId.ts'
import { fallbackEntityLabel } from '../../data/entityLabel.ts'
import { useTeacherDirectoryQuery } from '../../data/people/teachers.ts'

export interface SubjectTeacher {
  teacherId: Uuid
  name: string
  sectionId: Uuid
  academicYearId: Uuid
}

/** The teachers of each subject with their sections; undefined while loading. */
export function useSubjectTeachers(instituteId: Uuid | null): ReadonlyMap<Uuid, SubjectTeacher[]> | undefined {
  const { data: assignments } = useCatalogAssignmentsQuery(instituteId)
  const { data: teachers = [], isPending: isNameless } = useTeacherDirectoryQuery(instituteId)
  const { data: years = [], isPending: isTimeless } = useCatalogYearsQuery(instituteId)
  return useMemo(() => {
    if (!assignments || isNameless || isTimeless) return undefined
    const teachersById = byId(teachers)
    // Past years keep their assignments, which would be listed first because they are the oldest.
    const past = new Set(years.filter(isYearOver).map(({ id }) => id))
    const rows = withoutFormerTeachers(assignments, teachersById)
      .filter(({ academicYearId }) => !past.has(academicYearId))
      .map(({ subjectId, teacherId, sectionId, academicYearId }) => ({
        subjectId,
        teacherId,
        name: teachersById.get(teacherId)?.name ?? fallbackEntityLabel(teacherId, 'Teacher'),
        sectionId,
        academicYearId,
      }))
    return groupBy(rows, ({ subjectId }) => subjectId)
  }, [assignments, teachers, years, isNameless, isTimeless])
}
