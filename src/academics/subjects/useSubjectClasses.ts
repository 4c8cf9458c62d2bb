import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogClassesQuery } from '../../data/classes.ts'
import { classCodeOptions } from '../../data/classOptions.ts'

/** The classes that a subject can be taught in; no options while nobody knows them. */
export function useSubjectClasses(instituteId: Uuid | null) {
  const { data: catalogue, isError } = useCatalogClassesQuery(instituteId)
  const options = useMemo(
    () => catalogue && classCodeOptions(catalogue.classes.filter(({ status }) => status === 'active')),
    [catalogue],
  )
  return { options, hasFailed: isError && !options }
}
