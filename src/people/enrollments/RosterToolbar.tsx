import type { Uuid } from '../../core/api/wireTypes.ts'
import { AddressSearchInput } from '../../shell/AddressSearchInput.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/ToolbarSpacer.tsx'
import { chooseYear, classChoices, ENROLLMENT_STATUS_FILTER_OPTIONS, sectionChoices } from './roster.ts'
import type { RosterPageFilters } from './rosterFilters.ts'
import type { Roster } from './useRoster.ts'

interface RosterToolbarProps {
  instituteId: Uuid | null
  filters: RosterPageFilters
  onFilter: (changes: Partial<RosterPageFilters>) => void
  roster: Roster
}

export function RosterToolbar({ instituteId, filters, onFilter, roster }: RosterToolbarProps) {
  const { years, yearId, catalogue, list } = roster
  const { classId, sectionId, status } = filters
  return (
    <PageToolbar>
      <AddressSearchInput
        placeholder="Search student, roll, class…"
        value={filters.q}
        onSearch={(q) => onFilter({ q })}
      />
      <CascadingFiltersMenu
        groups={[
          {
            id: 'year',
            label: 'Academic year',
            value: yearId ?? 'all',
            options: [{ value: 'all', label: 'All years' }, ...years.map(({ id, label }) => ({ value: id, label }))],
            clearValues: ['all', chooseYear(years)?.id ?? ''],
            onChange: (year) =>
              onFilter({ academicYearId: year === 'all' ? '' : year, classId: 'all', sectionId: 'all' }),
          },
          {
            id: 'class',
            label: 'Class',
            value: classId,
            options: [{ value: 'all', label: 'All classes' }, ...classChoices(catalogue, yearId)],
            onChange: (chosen) => onFilter({ classId: chosen, sectionId: 'all' }),
          },
          {
            id: 'section',
            label: 'Section',
            value: sectionId,
            options: [{ value: 'all', label: 'All sections' }, ...sectionChoices(catalogue, yearId, classId)],
            onChange: (chosen) => onFilter({ sectionId: chosen }),
          },
          {
            id: 'status',
            label: 'Status',
            value: status,
            options: ENROLLMENT_STATUS_FILTER_OPTIONS,
            onChange: (chosen) => onFilter({ status: chosen }),
          },
        ]}
      />
      <ToolbarSpacer />
      <Badge>{instituteId ? 'Create / update' : 'Read-only'}</Badge>
      <ToolbarMeta>{list.countText} rows</ToolbarMeta>
    </PageToolbar>
  )
}
