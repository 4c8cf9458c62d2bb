import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isYearOver, useCatalogYearsQuery } from './academicYears.ts'
import { refuseClosedYear } from './refuseClosedYear.ts'

/**
 * Returns `refuseClosedYear` for a form that belongs to one year. It allows a year that was already closed when the form
 * was opened, because the user has then chosen it on purpose, such as to complete its roster.
 */
export function useClosedYearRefusal(instituteId: Uuid, academicYearId: Uuid) {
  const cache = useQueryClient()
  const { data: years } = useCatalogYearsQuery(instituteId)
  const [isOnPurpose] = useState(years?.some((year) => year.id === academicYearId && isYearOver(year)))
  return async (advice?: string) => {
    if (!isOnPurpose) await refuseClosedYear(cache, instituteId, academicYearId, advice)
  }
}
