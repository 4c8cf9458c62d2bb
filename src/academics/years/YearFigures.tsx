import { isListKnown } from '../../core/listState.ts'
import type { AcademicYearStatus } from '../../data/academics/academicYears.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { useYears } from './useYears.ts'

export function YearFigures() {
  const years = useYears()
  const count = (...statuses: AcademicYearStatus[]) =>
    isListKnown(years) && years.items.filter(({ status }) => statuses.includes(status)).length
  return (
    <KpiGrid>
      <KpiCard label="Total years" value={years.countText} />
      <KpiCard label="Active" value={count('active')} />
      <KpiCard label="Upcoming" value={count('upcoming')} />
      <KpiCard label="Completed / archived" value={count('completed', 'archived')} />
    </KpiGrid>
  )
}
