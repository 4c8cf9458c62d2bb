import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { timetableSectionOptions } from './sectionOptions.ts'

/** All sections, as options for a timetable. */
export function useTimetableSections(instituteId: Uuid | null) {
  const { data: catalogue } = useCatalogClassesQuery(instituteId)
  const { data: years } = useCatalogYearsQuery(instituteId)
  return useMemo(() => (catalogue ? timetableSectionOptions(catalogue, years ?? []) : []), [catalogue, years])
}
