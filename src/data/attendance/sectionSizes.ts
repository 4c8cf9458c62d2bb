import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { academicYearsQuery } from '../academics/academicYears.ts'
import { enrollmentsQuery } from '../academics/enrollments.ts'
import { groupBy } from '../byId.ts'
import { type AdminListResult, loadMappedList } from '../loading.ts'
import { readKnown } from '../readKnown.ts'

/** A section in which attendance has to be taken. */
export interface SectionSize {
  /** Section id. */
  id: Uuid
  classId: Uuid
  /** Number of students enrolled. */
  students: number
}

/** The sections of the active year that have students. */
export async function loadSectionSizes(instituteId: Uuid | null): Promise<AdminListResult<SectionSize>> {
  return loadMappedList(
    instituteId,
    (id) =>
      Promise.all([readKnown(academicYearsQuery(id)), readKnown(enrollmentsQuery(id, { status: 'active' }))] as const),
    ([years, enrollments]) => {
      const active = years.items.find(({ status }) => status === 'active')
      // Students who are already promoted have a place in the next year too.
      const current = enrollments.items.filter(({ academicYearId }) => !active || academicYearId === active.id)
      return Array.from(
        groupBy(current, ({ sectionId }) => sectionId),
        ([id, own]) => ({ id, classId: own[0]!.classId, students: own.length }),
      )
    },
    'Failed to load enrollments',
  )
}

export const sectionSizesQuery = instituteQuery((id) => adminQueryKeys.attendance(id, 'sizes'), loadSectionSizes)
export const useSectionSizesQuery = adminQueryHook(sectionSizesQuery)
