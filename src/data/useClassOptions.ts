import { useMemo } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from './academicYears.ts'
import { useCatalogClassesQuery } from './classes.ts'
import { buildClassOptions, buildEnrollmentOptions, type ClassOption, type ClassSectionOption } from './classOptions.ts'

interface ClassOptions {
  classOptions: ClassOption[]
  /** Where new students may go. */
  sectionOptions: ClassSectionOption[]
  /** Tells an institute without classes from one whose classes are on their way. */
  isLoaded: boolean
}

/** The pick lists of an institute for its active year. Both are empty until classes and years are there. */
export function useClassOptions(instituteId: Uuid | null, enabled = true): ClassOptions {
  const { data: catalogue } = useCatalogClassesQuery(instituteId, enabled)
  const { data: years } = useCatalogYearsQuery(instituteId, enabled)
  return useMemo(() => {
    if (!catalogue || !years) return { classOptions: [], sectionOptions: [], isLoaded: false }
    const activeAcademicYearId = years.find(({ status }) => status === 'active')?.id ?? null
    const ofActiveYear = { ...catalogue, activeAcademicYearId }
    return {
      classOptions: buildClassOptions(ofActiveYear),
      sectionOptions: buildEnrollmentOptions(ofActiveYear),
      isLoaded: true,
    }
  }, [catalogue, years])
}
