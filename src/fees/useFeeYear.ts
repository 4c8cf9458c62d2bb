import { useNavigate } from '@tanstack/react-router'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { useAcademicYearsListQuery } from '../data/academicYears.ts'
import { chooseYear } from '../people/enrollments/roster.ts'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { useAddressFilters } from '../shell/useAddressFilters.ts'

const FILTERS = { academicYearId: '' }

/** The year whose fees are on the desk: the one in the address, else the active one. */
export function useFeeYear() {
  const { activeInstituteId } = useInstituteContext()
  const years = useListRows(useAcademicYearsListQuery(activeInstituteId))
  const { filters } = useAddressFilters(FILTERS)
  const navigate = useNavigate()
  return {
    years,
    year: chooseYear(years.items, filters.academicYearId),
    /** Like a link to another page: what is typed for this year would be lost, so the router asks first. */
    openYear: (academicYearId: string) =>
      void navigate({ to: '/fees', search: (current) => ({ ...current, academicYearId }) }),
    /** What the address keeps from tab to tab. */
    search: filters.academicYearId ? filters : undefined,
  }
}
