/*
 * Shows the search box and the status filter above the guardians. The current filters come from
 * the caller, and changes go back to it.
 */
import { AddressSearchInput } from '../../shell/AddressSearchInput.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/PageToolbar.tsx'
import { PARENT_STATUS_OPTIONS, type ParentPageFilters } from './parentFilters.ts'

interface ParentsToolbarProps {
  filters: ParentPageFilters
  /**
   * Receives just the changed field, so the caller has to merge it: searching "meera" sends { q:
   * 'meera' } and should leave the chosen status alone.
   */
  onFilter: (changes: Partial<ParentPageFilters>) => void
}

export function ParentsToolbar({ filters, onFilter }: ParentsToolbarProps) {
  return (
    <PageToolbar>
      <AddressSearchInput
        placeholder="Search guardian, email, phone, or ID…"
        value={filters.q}
        onSearch={(q) => onFilter({ q })}
      />
      <CascadingFiltersMenu
        groups={[
          {
            id: 'status',
            label: 'Status',
            value: filters.status,
            options: PARENT_STATUS_OPTIONS,
            onChange: (status) => onFilter({ status }),
          },
        ]}
      />
    </PageToolbar>
  )
}
