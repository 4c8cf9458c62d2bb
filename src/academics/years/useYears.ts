import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useAcademicYearsListQuery } from '../../data/academics/academicYears.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'

/** The institute's academic years, the active one first. */
export const useYears = () => useListRows(useAcademicYearsListQuery(useInstituteContext().activeInstituteId))
