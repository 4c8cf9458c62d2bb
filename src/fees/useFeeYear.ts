import { useNavigate } from '@tanstack/react-router'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { useAcademicYearsListQuery } from '../data/academics/academicYears.ts'
import { chooseYear } from '../people/enrollments/roster.ts'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { useAddressFilters } from '../shell/search/useAddressFilters.ts'

const FILTERS = { academicYearId: '' }

/** The selected year: the one in the URL, else the active one. */
export function useFeeYear() {
  const { activeInstituteId } = useInstituteContext()
  const years = useListRows(useAcademicYearsListQuery(activeInstituteId))
  const { filters } = useAddressFilters(FILTERS)
  const navigate = useNavigate()
  return {
    years,
    year: chooseYear(years.items, filters.academicYearId),
    /** Navigates instead of changing a filter, so that the router asks before unsaved edits are lost. */
    openYear: (academicYearId: string) =>
      void navigate({ to: '/fees', search: (current) => ({ ...current, academicYearId }) }),
    /** The URL parameters that stay when the tab changes. */
    search: filters.academicYearId ? filters : undefined,
  }
}
