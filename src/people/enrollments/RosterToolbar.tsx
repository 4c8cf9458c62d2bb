import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { chooseYear, ENROLLMENT_STATUS_FILTER_OPTIONS, placeFilters } from './roster.ts'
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
          ...placeFilters(catalogue, yearId, filters, onFilter),
          {
            id: 'status',
            label: 'Status',
            value: filters.status,
            options: ENROLLMENT_STATUS_FILTER_OPTIONS,
            onChange: (chosen) => onFilter({ status: chosen }),
          },
        ]}
      />
      <ToolbarSpacer />
      <Badge>{instituteId ? 'Create / update' : 'Read-only'}</Badge>
      <ToolbarMeta>{counted(list.countText, 'row')}</ToolbarMeta>
    </PageToolbar>
  )
}
