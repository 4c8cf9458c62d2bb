import type { Uuid } from '../../core/api/wireTypes.ts'
import { rememberLast } from '../../core/storage/rememberLast.ts'
import { type AcademicYearListItem, useCatalogYearsQuery } from '../academics/academicYears.ts'
import { type ClassRecords, useCatalogClassesQuery } from './classes.ts'
import { buildClassOptions, buildEnrollmentOptions, type ClassOption, type ClassSectionOption } from './classOptions.ts'

export interface ClassOptions {
  classOptions: ClassOption[]
  /** The sections in which new students can be enrolled. */
  sectionOptions: ClassSectionOption[]
  /** Distinguishes an institute without classes from one whose classes are still loading. */
  isLoaded: boolean
  hasFailed: boolean
  retry: () => void
}

/**
 * The classes and sections of the active year, for select fields. Both lists are empty until classes and academic years
 * have loaded.
 */
export function useClassOptions(instituteId: Uuid | null, enabled = true): ClassOptions {
  const classesQuery = useCatalogClassesQuery(instituteId, enabled)
  const yearsQuery = useCatalogYearsQuery(instituteId, enabled)
  const options = optionsOf(classesQuery.data, yearsQuery.data)
  const failed = [classesQuery, yearsQuery].filter(({ isError, isFetching }) => isError && !isFetching)
  return { ...options, hasFailed: failed.length > 0, retry: () => failed.forEach(({ refetch }) => void refetch()) }
}

const optionsOf = rememberLast((catalogue?: ClassRecords, years?: AcademicYearListItem[]) => {
  if (!catalogue || !years) return { classOptions: [], sectionOptions: [], isLoaded: false }
  const activeAcademicYearId = years.find(({ status }) => status === 'active')?.id ?? null
  const ofActiveYear = { ...catalogue, activeAcademicYearId }
  return {
    classOptions: buildClassOptions(ofActiveYear),
    sectionOptions: buildEnrollmentOptions(ofActiveYear),
    isLoaded: true,
  }
})
