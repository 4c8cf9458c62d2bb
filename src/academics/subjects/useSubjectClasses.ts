import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { classCodeOptions } from '../../data/classes/classOptions.ts'

/** The active classes, to choose where a subject is taught. `options` is undefined while loading. */
export function useSubjectClasses(instituteId: Uuid | null) {
  const { data: catalogue, isError } = useCatalogClassesQuery(instituteId)
  const options = useMemo(
    () => catalogue && classCodeOptions(catalogue.classes.filter(({ status }) => status === 'active')),
    [catalogue],
  )
  return { options, hasFailed: isError && !options }
}
