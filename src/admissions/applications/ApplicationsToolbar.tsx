import { counted } from '../../core/format/counted.ts'
import type { AdmissionListItem } from '../../data/admissions.ts'
import { AddressSearchInput } from '../../shell/AddressSearchInput.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import type { AddressFilters } from '../../shell/useAddressFilters.ts'
import { type ApplicationFilters, classChoices, STAGE_OPTIONS } from './applicationFilters.ts'

interface ApplicationsToolbarProps extends Pick<AddressFilters<ApplicationFilters>, 'filters' | 'setFilters'> {
  /** All of them, whatever the filters leave; undefined while they are on their way. */
  applications: AdmissionListItem[] | undefined
  countText: string
}

export function ApplicationsToolbar({ applications, filters, setFilters, countText }: ApplicationsToolbarProps) {
  return (
    <PageToolbar>
      <AddressSearchInput
        placeholder="Search ID, student, class…"
        value={filters.q}
        onSearch={(text) => setFilters({ q: text })}
      />
      <CascadingFiltersMenu
        groups={[
          {
            id: 'stage',
            label: 'Stage',
            value: filters.stage,
            options: STAGE_OPTIONS,
            onChange: (next) => setFilters({ stage: next }),
          },
          {
            id: 'class',
            label: 'Class',
            value: filters.class,
            options: [{ value: 'all', label: 'All classes' }, ...classChoices(applications)],
            onChange: (next) => setFilters({ class: next }),
          },
        ]}
      />
      <ToolbarSpacer />
      <ToolbarMeta>{counted(countText, 'result')}</ToolbarMeta>
    </PageToolbar>
  )
}
