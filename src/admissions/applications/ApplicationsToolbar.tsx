import { counted } from '../../core/format/counted.ts'
import type { AdmissionListItem } from '../../data/admissions/admissions.ts'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { listFilters } from '../../shell/kit/filters/filterGroups.ts'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import type { AddressFilters } from '../../shell/search/useAddressFilters.ts'
import { type ApplicationFilters, classChoices, STAGE_OPTIONS } from './applicationFilters.ts'

interface ApplicationsToolbarProps extends Pick<AddressFilters<ApplicationFilters>, 'filters' | 'setFilters'> {
  /** All applications, without filters; undefined while loading. */
  applications: AdmissionListItem[] | undefined
  countText: string
}

export function ApplicationsToolbar({ applications, filters, setFilters, countText }: ApplicationsToolbarProps) {
  const list = listFilters(filters, setFilters)
  return (
    <PageToolbar>
      <AddressSearchInput
        placeholder="Search ID, student, class…"
        value={filters.q}
        onSearch={(text) => setFilters({ q: text })}
      />
      <CascadingFiltersMenu
        groups={[
          list('stage', 'Stage', 'All stages', STAGE_OPTIONS),
          list('class', 'Class', 'All classes', classChoices(applications)),
        ]}
      />
      <ToolbarSpacer />
      <ToolbarMeta>{counted(countText, 'result')}</ToolbarMeta>
    </PageToolbar>
  )
}
