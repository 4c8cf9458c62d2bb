import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AcademicYearListItem } from '../../data/academicYears.ts'
import { CascadingFiltersMenu } from '../../shell/kit/CascadingFiltersMenu.tsx'
import {
  type Catalogue,
  chooseYear,
  classChoices,
  ENROLLMENT_STATUS_FILTER_OPTIONS,
  type RosterFilterValues,
  sectionChoices,
} from './roster.ts'

interface RosterFiltersProps {
  filters: RosterFilterValues
  years: AcademicYearListItem[]
  yearId: Uuid | undefined
  catalogue: Catalogue
  onChange: (changes: Partial<RosterFilterValues>) => void
}

export function RosterFilters({ filters, years, yearId, catalogue, onChange }: RosterFiltersProps) {
  const { classId, sectionId, status } = filters
  const usualYearId = chooseYear(years)?.id ?? ''
  return (
    <CascadingFiltersMenu
      groups={[
        {
          id: 'year',
          label: 'Academic year',
          value: yearId ?? 'all',
          options: [{ value: 'all', label: 'All years' }, ...years.map(({ id, label }) => ({ value: id, label }))],
          clearValues: ['all', usualYearId],
          onChange: (year) =>
            onChange({ academicYearId: year === 'all' ? '' : year, classId: 'all', sectionId: 'all' }),
        },
        {
          id: 'class',
          label: 'Class',
          value: classId,
          options: [{ value: 'all', label: 'All classes' }, ...classChoices(catalogue, yearId)],
          onChange: (chosen) => onChange({ classId: chosen, sectionId: 'all' }),
        },
        {
          id: 'section',
          label: 'Section',
          value: sectionId,
          options: [{ value: 'all', label: 'All sections' }, ...sectionChoices(catalogue, yearId, classId)],
          onChange: (chosen) => onChange({ sectionId: chosen }),
        },
        {
          id: 'status',
          label: 'Status',
          value: status,
          options: ENROLLMENT_STATUS_FILTER_OPTIONS,
          onChange: (chosen) => onChange({ status: chosen }),
        },
      ]}
    />
  )
}
