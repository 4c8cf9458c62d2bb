import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { classCodeOptions } from '../../data/classes/classOptions.ts'

/** Returns a function that converts class codes to names: "MPC-FY" → "MPC · 1st Year". */
export function useClassNames(instituteId: Uuid | null): (codes: readonly string[]) => string[] {
  const { data: { classes } = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  return useMemo(() => {
    const names = new Map(classCodeOptions(classes).map(({ value, label }) => [value.toLowerCase(), label]))
    return (codes) => codes.map((code) => names.get(code.toLowerCase()) ?? code)
  }, [classes])
}
