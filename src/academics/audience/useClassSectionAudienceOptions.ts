import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { type ClassSectionAudienceOption, sectionAudienceOptions } from './audience.ts'

export interface AudienceOptions {
  options: ClassSectionAudienceOption[]
  /** "ready" also when the institute has no sections. */
  status: 'loading' | 'error' | 'ready'
  retry: () => void
}

const NO_OPTIONS: ClassSectionAudienceOption[] = []

/** The institute's sections as props for the picker: `<ClassSectionAudiencePicker {...audience} … />`. */
export function useClassSectionAudienceOptions(instituteId: Uuid | null): AudienceOptions {
  const classes = useCatalogClassesQuery(instituteId)
  const years = useCatalogYearsQuery(instituteId)
  const options = useMemo(
    () => (classes.data && years.data ? sectionAudienceOptions(classes.data, years.data) : null),
    [classes.data, years.data],
  )
  const failed = [classes, years].filter(({ isError }) => isError)
  return {
    options: options ?? NO_OPTIONS,
    status: options ? 'ready' : failed.length > 0 ? 'error' : 'loading',
    retry: () => failed.forEach(({ refetch }) => void refetch()),
  }
}
