import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isYearOver, useCatalogYearsQuery } from './academicYears.ts'
import { refuseClosedYear } from './refuseClosedYear.ts'

/**
 * Returns a function that a form calls before it creates something in an academic year. It throws if a colleague has
 * closed the year while the form was open; `advice` tells the user what to do then.
 *
 * A form that also opens for closed years names its year as `openedFor`. If that year was already closed at that time,
 * the user has chosen it on purpose, such as to complete its roster.
 */
export function useClosedYearRefusal(instituteId: Uuid | null, openedFor?: Uuid) {
  const cache = useQueryClient()
  const { data: years } = useCatalogYearsQuery(instituteId)
  const [closedOnOpening] = useState(years?.find((year) => year.id === openedFor && isYearOver(year))?.id)
  return async (academicYearId: Uuid | null | undefined, advice?: string) => {
    if (!instituteId || !academicYearId || academicYearId === closedOnOpening) return
    await refuseClosedYear(cache, instituteId, academicYearId, advice)
  }
}
