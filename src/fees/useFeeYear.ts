import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { useAcademicYearsListQuery } from '../data/academicYears.ts'
import { chooseYear } from '../people/enrollments/roster.ts'
import { useListRows } from '../shell/kit/listRows.ts'
import { useAddressFilters } from '../shell/useAddressFilters.ts'

const FILTERS = { academicYearId: '' }

/** The year whose fees are on the desk: the one in the address, else the active one. */
export function useFeeYear() {
  const { activeInstituteId } = useInstituteContext()
  const years = useListRows(useAcademicYearsListQuery(activeInstituteId))
  const { filters, setFilters } = useAddressFilters(FILTERS)
  return {
    years,
    year: chooseYear(years.items, filters.academicYearId),
    chooseYear: (academicYearId: string) => setFilters({ academicYearId }),
    /** What the address keeps from tab to tab. */
    search: filters.academicYearId ? filters : undefined,
  }
}
